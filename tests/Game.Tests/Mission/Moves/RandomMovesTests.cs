/*
 * Plays the game for ten minutes of its time with random input and checks frame by frame that no
 * move leaves anything behind. Each frame may press or release keys, give or take gear, spawn
 * company, or push, move, kill or arrest the hero. Then the frame runs, an open selector or menu
 * is closed, and the shared Watch and this test's own checks look at the result. The mode, the
 * time it began and the last moment under a parachute are carried from frame to frame for those
 * checks. The seed drives all choices.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Moves.Falling;
using Halyard.Game.Mission.Moves.Selfie;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Moves;

/// <summary>Any keys and pad buttons with all the gear, in water and in the air, and everything that can cut a move short.</summary>
public sealed class RandomMovesTests(ITestOutputHelper output)
{
    private const int FramesPerSecond = 50, Minutes = 10;

    /// <summary>After a landing the canopy lies beside him for some seconds.</summary>
    private const float LongestCanopy = 6.5f;

    /// <summary>
    /// Repeated names are drawn more often. A release is drawn 12 times a second among 26 entries,
    /// so a key listed once stays down for about 26 / 12 = 2.2 s, while W, listed three times, is
    /// let go after about 0.7 s.
    /// </summary>
    private static readonly string[] Keys =
    [
        "W", "W", "W", "A", "S", "D", "Shift", "Space", "PadA", "C", "PadB", "X", "X", "E", "PadY", "F", "F", "2", "2", "3", "3", "P", "R", "G", "MouseLeft",
        "PadLeftTrigger",
    ];

    private static readonly string[] Gear =
    [
        "Item/Parachute/Infantry", "Item/Parachute/Glider", "Item/Parachute/Jetpack", "SteelSuitComplex", "Clothes/SkateBoard/Default",
        "Weapon/Melee/SelfieStick", "Weapon/Pistol/Pistol9mm", "Clothes/Body/Skin2", "Kick", "Rope", "WallClimbing", "ImpactLanding", "Drone",
        "Telekinesis", "CarThrow", "StoneSpikes", "ElectroGlove", "PunchWithExplosion",
    ];

    /// <summary>For abilities that need something to work on.</summary>
    private static readonly string[] Company = ["Vehicle/Car/SedanB", "Vehicle/Bicycle/City", "NPC/OldMan1", "NPC/Boxer1"];

    /// <summary>
    /// Beginnings of clip names: a looping sound that starts with one of these belongs to a move
    /// and must be silent once he is on foot.
    /// </summary>
    private static readonly string[] Loops = ["jetpack", "glider", "move/skateboard", "player/breath"];

    /// <summary>
    /// The default form is listed twice, so half of the changes lead back to it.
    /// </summary>
    private static readonly string[] Forms = ["Archetype/Default", "Archetype/Default", "Archetype/HumanMutant", "Archetype/TransformerTank"];

    [Theory]
    [MemberData(nameof(RandomHandsTests.Seeds), MemberType = typeof(RandomHandsTests))]
    public void Whatever_ends_a_move_he_gets_his_body_back(int seed)
    {
        using var yard = new Yard(FramesPerSecond);
        var random = new Random(seed);
        var watch = new RandomHandsTests.Watch(yard);
        var (selector, selfie) = (yard.Find<IWeaponSelectorView>(), yard.Find<ISelfieStickView>());
        var game = yard.Find<SceneCanvas>().Object;
        Dictionary<string, int> starts = [];
        var (actor, since, flown) = ("", 0.0, 0.0);
        for (int frame = 0; frame < Minutes * 60 * FramesPerSecond; frame++)
        {
            if (Happens(3)) yard.Press(Any(Keys));
            if (Happens(12)) yard.Press(Any(Keys), false);
            if (Happens(1)) yard.World.Input.TurnView(new(random.Next(-120, 121), random.Next(-30, 31)));
            if (Happens(1 / 5.0)) yard.World.Commands.Run($"give {Any(Gear)}");
            if (Happens(1 / 15.0)) yard.Do($"doff {Any(Gear)}");
            if (Happens(1 / 60.0)) yard.Do($"wear {Any(Forms)}");
            if (Happens(1 / 20.0)) yard.World.Commands.Run($"spawn {Any(Company)} {random.Next(3, 12)}");
            if (Happens(1 / 40.0)) yard.Do($"push {random.Next(-8, 9)} 4 {random.Next(-8, 9)}");
            if (Happens(1 / 10.0)) Put(Any([new(60, 0.1f, -60), new(30, 70, -60), YardScene.Dock, YardScene.Dock + Vector3.UnitY * 15]));
            if (Happens(1 / 60.0)) yard.Player.ApplyJumperForce(yard.Player.GetPlayerID(), Vector3.UnitY * 20);
            if (Happens(1 / 100.0)) yard.Do("die");
            if (Happens(1 / 200.0)) yard.World.Commands.Run("arrest");
            // In the selfie mode he pauses only while the stick's view is there, as a shot hides
            // it for a while.
            if (Happens(1 / 30.0) && (yard.Actor != nameof(SelfieStickPlayerActor) || selfie.IsActive())) RandomHandsTests.Pause(yard);
            // He can fly over the edge of the yard.
            if (MathF.Max(MathF.Abs(yard.Place.X), MathF.Abs(yard.Place.Z)) > 99) Put(new(30, 10, -60));
            yard.Frame();
            // A weapon selector or menu left open would swallow the input of the frames that
            // follow.
            if (selector.IsActive() || !game.IsActive) yard.Hold("Escape", 0.1);
            watch.Check();

            double now = yard.World.Clock.Now;
            if (yard.Actor != actor)
            {
                (actor, since) = (yard.Actor, now);
                // The keys of starts are the kinds of moves, the values how often each began. The
                // range asserted at the end is about kinds, so a run in which the random hands
                // reached too few of them fails.
                if (yard.Actors.GetCurrentActor() is MoveActor) starts[actor] = starts.GetValueOrDefault(actor) + 1;
            }
            // Renewed in each frame under the parachute, so the difference below is the time since
            // he left that mode.
            if (actor == nameof(ParachutePlayerActor)) flown = now;
            Assert.False(now - flown > LongestCanopy && yard.Player.GetCurrentPlayerPresenter() is BasePlayerPresenter { Canopy.IsActiveInTree: true },
                $"Canopy at {now:0.00} s, flown until {flown:0.00} s");
            // The first second on foot is spared, because the change from another mode may still
            // be under way.
            if (actor == nameof(DefaultPlayerActor) && now - since > 1) AssertOnFoot(yard, $"at {now:0.00} s");
        }
        output.WriteLine(string.Join(", ", starts));
        Assert.InRange(starts.Count, 8, 10);

        // Turns a rate into a chance for one frame: three times a second at 50 frames is 0.06. It
        // draws a number whether or not anything happens, so adding or moving a call changes the
        // whole run of each seed.
        bool Happens(double timesASecond) => random.NextDouble() < timesASecond / FramesPerSecond;

        T Any<T>(T[] all) => all[random.Next(all.Length)];

        // The invariant format keeps the decimal point in the command, where some cultures would
        // write 0,1.
        void Put(Vector3 place) => yard.Do(FormattableString.Invariant($"to {place.X} {place.Y} {place.Z}"));
    }

    private static void AssertOnFoot(Yard yard, string moment)
    {
        var hero = (BasePlayerPresenter)yard.Player.GetCurrentPlayerPresenter();
        var (collider, helper) = ((CapsuleCollider)hero.GetMainCollider(), hero.GetModelHelper());
        // The two other colliders may be missing altogether; comparing with true lets null pass
        // like a disabled one.
        Assert.True(collider.IsEnabled && helper.SwimmingCollider?.IsEnabled != true && helper.HipsOrientedCollider?.IsEnabled != true, $"Colliders {moment}");
        // Behind cover he ducks.
        bool isTall = MathF.Abs(collider.Height - yard.Player.GetModelHeight()) < 0.01f;
        Assert.True(isTall || yard.Find<IDefaultPlayerActor>().IsDucking, $"{collider.Height} m tall {moment}");
        // 0.999 allows him to lean by about 2.5 degrees.
        Assert.True(hero.Transform.Up.Y > 0.999f && hero.GetRigidbody() is { IsKinematic: false }, $"Body {moment}");
        Assert.True(yard.World.Sound.Voices.All(voice => !voice.Loops || !Loops.Any(voice.Clip.Name.StartsWith)), $"Sound {moment}");
    }
}
