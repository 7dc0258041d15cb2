using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Activity.MiniGames;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Forms;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Any keys in any order, with blows, falls, pauses, arrests and changes of form. HALYARD_SEEDS=50 tries fifty orders, 7-9 only those.</summary>
public class RandomHandsTests
{
    private const int FramesPerSecond = 50, Minutes = 60;

    private static readonly Button[] Keys =
    [
        Button.W, Button.W, Button.W, Button.A, Button.S, Button.D, Button.Shift, Button.Space, Button.MouseLeft, Button.MouseRight,
        Button.Q, Button.R, Button.E, Button.C, Button.F, Button.X, Button.G,
    ];

    private static readonly string[] Outfits =
    [
        "Archetype/Default", "Archetype/TransformerTank", "Archetype/HumanMutant", "Clothes/Body/Skin2", "Item/Parachute/Infantry",
    ];

    public static TheoryData<int> Seeds
    {
        get
        {
            int[] range = [.. (Environment.GetEnvironmentVariable("HALYARD_SEEDS") ?? "1").Split('-').Select(int.Parse)];
            int first = range.Length > 1 ? range[0] : 1;
            return [.. Enumerable.Range(first, range[^1] - first + 1)];
        }
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void An_hour_in_the_yard_never_leaves_him_stuck(int seed)
    {
        using var yard = new Yard(FramesPerSecond);
        var random = new Random(seed);
        yard.World.Random.Seed(seed);
        var watch = new Watch(yard);
        var selector = yard.Find<IWeaponSelectorView>();
        for (int frame = 0; frame < Minutes * 60 * FramesPerSecond; frame++)
        {
            var input = yard.World.Input;
            if (Happens(3)) input.Set(Keys[random.Next(Keys.Length)], true);
            if (Happens(3)) input.Set(Keys[random.Next(Keys.Length)], false);
            if (Happens(2.5)) input.TurnView(new(random.Next(-120, 121), random.Next(-30, 31)));
            if (Happens(1 / 25.0)) yard.Do($"push {random.Next(-8, 9)} {random.Next(0, 8)} {random.Next(-8, 9)}");
            if (Happens(1 / 60.0)) Drop(yard, new Vector3(random.Next(-60, 60), 0, random.Next(-60, 60)) + Vector3.UnitY * random.Next(5, 45));
            if (Happens(1 / 60.0)) yard.Do($"wear {Outfits[random.Next(Outfits.Length)]}");
            if (Happens(1 / 600.0)) yard.World.Commands.Run("arrest");
            if (Happens(1 / 40.0)) Pause(yard);
            // A robot can leap over the fence, and would steer back below the yard as he falls.
            if (MathF.Max(MathF.Abs(yard.Place.X), MathF.Abs(yard.Place.Z)) > 100) Drop(yard, new(30, 10, -60));
            yard.Frame();
            if (selector.IsActive()) yard.Hold("Escape", 0.1);
            watch.Check();
        }

        double cut = 100.0 * watch.CutFrames / (Minutes * 60 * FramesPerSecond);
        TestContext.Current.TestOutputHelper!.WriteLine($"The picture cut into something in {cut:0.000} % of the frames.");
        Assert.InRange(cut, 0, 0.03);

        bool Happens(double timesASecond) => random.NextDouble() < timesASecond / FramesPerSecond;
    }

    /// <summary>The menu holds him exactly where he is, and lets go again. An arrest takes no pause.</summary>
    internal static void Pause(Yard yard)
    {
        if (yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Arresting) return;
        yard.World.Input.ReleaseAll();
        // He may just have closed something with the same key.
        yard.Frame();
        var game = yard.Find<SceneCanvas>().Object;
        yard.Hold("Escape", 0.1);
        var place = yard.Place;
        yard.Run(0.5);
        Assert.False(game.IsActive, $"No menu opens as {yard.Actor}, {yard.Player.PlayerCurrentCondition()}.");
        Assert.InRange(Vector3.Distance(place, yard.Place), 0, 1e-5f);
        yard.Hold("Escape", 0.1);
        // An announcement may have lain over the menu.
        if (!game.IsActive)
        {
            yard.Run(0.5);
            yard.Hold("Escape", 0.1);
        }

        Assert.True(game.IsActive, $"The game does not go on as {yard.Actor}, {yard.Player.PlayerCurrentCondition()}, on {yard.World.Report.Take("screen")}.");
    }

    /// <summary>From above whatever stands there.</summary>
    private static void Drop(Yard yard, Vector3 place)
    {
        var roof = yard.World.Physics.Ray(place.WithY(200), -Vector3.UnitY, 200, yard.Player.GetGroundedLayerMask());
        yard.Do(FormattableString.Invariant($"to {place.X} {MathF.Max(place.Y, roof.Point.Y + 1)} {place.Z}"));
    }

    internal sealed class Watch
    {
        private const double LongestRest = 45, LongestGame = 300, LongestLying = 20, LongestBuried = 1;

        /// <summary>Metres in a step: whoever comes farther was put there.</summary>
        private const float LongestStride = 1.5f;

        private readonly Yard yard;
        private readonly IWaterManager water;
        private readonly LayerMask solids;

        /// <summary>What was solid of him after each step since the last check, where its middle was, and a person's height.</summary>
        private readonly List<(object? Solid, Vector3 Middle, float Height)> trail = [];

        private Vector3 anchor;
        private (object? Solid, Vector3 Middle, float Height) last;
        private double restsSince;
        private double liesSince;
        private double buriedSince;

        public Watch(Yard yard)
        {
            this.yard = yard;
            water = yard.Find<IWaterManager>();
            solids = MissionLayers.Cover(yard.World.Layers);
            yard.World.Build(() => yard.World.Scenes.Active.AddObject("Watch").Add(new Follower(() => trail.Add(FindSolid()))));
        }

        public int CutFrames { get; private set; }

        private PhysicsSpace Physics => yard.World.Physics;

        /// <summary>While he lies and falls as the physics want.</summary>
        private Ragdoll? Limp => yard.Player.GetCurrentPlayerPresenter() is IRagdoll body && body.GetRagdoll() is { IsLimp: true } ragdoll ? ragdoll : null;

        public void Check()
        {
            double now = yard.World.Clock.Now;
            bool lies = yard.Actor == nameof(RagdollPlayerActor);
            var hips = Hips();
            // Whoever holds the key for blows stands there and strikes.
            bool strikes = yard.Body.State().Name.StartsWith("melee", StringComparison.Ordinal)
                && (yard.World.Input.IsHeld(Button.MouseLeft) || yard.World.Input.IsHeld(Button.MouseRight));
            if (strikes || Vector3.Distance(anchor, hips) > 0.5f) (anchor, restsSince) = (hips, now);
            if (!lies || now == restsSince) liesSince = now;
            if (!IsBuried(hips)) buriedSince = now;

            if (yard.Actors.GetCurrentActor().IsStopped()) Fail("is in no control mode");
            // Nobody walks about while he picks a lock or throws darts.
            if (now - restsSince > (yard.Actors.GetCurrentActor() is IAdditionalActivityActor ? LongestGame : LongestRest)) Fail("is stuck");
            if (now - liesSince > LongestLying) Fail("does not get up");
            if (now - buriedSince > LongestBuried) Fail("is below the ground");
            foreach (var next in trail)
            {
                // Whoever stands up moves his middle but not himself.
                if (next.Solid != null && next.Solid == last.Solid && next.Height == last.Height && FindWallTo(next.Middle) is { Found: true } wall)
                    Fail($"went from {last.Middle} to {next.Middle} through {wall.Collider} of {wall.Collider?.Object.Parent} at {wall.Point}");
                last = next;
            }
            trail.Clear();
            if (yard.IsPictureCut()) CutFrames++;

            void Fail(string what)
                => Assert.Fail($"After {now:0.00} s he {what}: at {hips} as {yard.Actor}, {yard.Player.GetArchetype()}, in {yard.Body.State().Name}.");
        }

        private Vector3 Hips() => Limp != null ? yard.Place + Vector3.UnitY * 0.2f : yard.Player.GetPlayerTransform().Position + Vector3.UnitY * 0.9f;

        /// <summary>His shape differs from mode to mode. While he climbs into a car there is none, and while it changes its middle is nowhere.</summary>
        private (object? Solid, Vector3 Middle, float Height) FindSolid() => Limp?.GetBody(HumanBone.Hips) is { } hips ? (hips, hips.WorldCentreOfMass, 0)
            : yard.Actor != nameof(TransformerTransitionActor) && yard.Actors.GetPlayerColliders().FirstOrDefault(part => part.IsEnabled) is { } part
            ? (part, part.Bounds.Centre, (part as CapsuleCollider)?.Height ?? 0) : default;

        /// <summary>Something is above him and nothing below. Beyond the yard's fence there is neither.</summary>
        private bool IsBuried(Vector3 hips) => !water.IsInWater(hips.WithY(MathF.Min(hips.Y, -0.5f)))
            && !Physics.IsBlocked(hips + Vector3.UnitY * 0.2f, hips.WithY(-100), solids)
            // Beyond the edge of the yard nothing is above him but the vehicle that he turns into.
            && Physics.Ray(hips.WithY(200), -Vector3.UnitY, 200 - hips.Y, solids) is { Found: true, Body: null };

        /// <summary>Awnings, benches and stalls are no walls: they are thin sheets, and who gets into their side slips through.</summary>
        private Hit FindWallTo(Vector3 middle)
        {
            var way = middle - last.Middle;
            return way.Length() < LongestStride && Physics.Ray(last.Middle, way, way.Length(), solids) is { Body: null, Normal.Y: > -0.5f and < 0.5f } wall
                && wall.Collider?.Object.Layer != yard.World.Layers[MissionLayers.Furniture] ? wall : default;
        }

        private sealed class Follower(Action step) : Component
        {
            protected override void OnStep() => step();
        }
    }
}
