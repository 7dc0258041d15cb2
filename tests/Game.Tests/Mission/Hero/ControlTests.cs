/*
 * Drives the hero in a yard with keys, view and weapons, and checks which actor leads him, how he
 * gets past obstacles, whom he strikes and how he shoots. Most tests follow one path: they place
 * him and his surroundings, hold keys for some seconds of simulated time, and then read his place,
 * speed, actor or animation state. The flight test steps a movement controller by hand on a body
 * of its own instead. Each case builds a fresh yard and disposes of it at the end.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Who moves the hero, and what his hands can do meanwhile.</summary>
public class ControlTests
{
    [Fact]
    public void There_is_always_one_control_mode()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        // Starting the ragdoll actor directly has to throw, and the run afterwards shows that the
        // default actor still leads him.
        Assert.Throws<InvalidOperationException>(SceneContext.Instance.GetBean<IRagdollPlayerActor>().Play);
        yard.Hold("W", 1);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(yard.Speed > 4);
    }

    /// <summary>A low wall stands in between.</summary>
    [Fact]
    public void Somebody_else_can_lead_him_to_a_place()
    {
        using var yard = new Yard();
        yard.Put(0.5f, 0.05f, 12);
        var goal = yard.World.Scenes.Active.AddObject("Goal").Transform;
        goal.Position = new(0.5f, 0, 20);
        Assert.IsAssignableFrom<IAvailableGoToPointActor>(yard.Actors.GetCurrentActor()).GoToPoint(goal);
        // S is held through the first second, so the actor's name below also proves that a key
        // does not take him back from the walk to the goal.
        yard.Press("S");
        yard.Run(1);
        Assert.Equal("GoToPointPlayerActor", yard.Actor);
        yard.Press("S", false);
        // The nearest distance counts and not the last one, because once he has arrived the
        // default actor has him again.
        float nearest = float.MaxValue;
        yard.Run(14, () => nearest = MathF.Min(nearest, Vector3.Distance(goal.Position, yard.Place)));
        Assert.True(nearest < 0.5f);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
    }

    /// <summary>Width, height and depth of a café table, a plant pot, a bench, a bin, a crate and a low edge; the last one lies loose.</summary>
    [Theory]
    [InlineData(0.8f, 0.75f, 0.8f)]
    [InlineData(0.5f, 0.45f, 0.5f)]
    [InlineData(1.8f, 0.5f, 0.5f)]
    [InlineData(0.45f, 1, 0.45f)]
    [InlineData(1, 1, 1)]
    [InlineData(2, 0.3f, 0.4f)]
    [InlineData(0.5f, 0.5f, 0.5f, true)]
    public void He_gets_past_furniture_that_he_runs_into(float width, float height, float depth, bool isLoose = false)
    {
        using var yard = new Yard();
        foreach (var (aside, turn) in (ReadOnlySpan<(float, float)>)[(0, 0), (0.12f, 12), (-0.3f, 12), (0, -12)])
        {
            // The near face lies at 1.1 m before the turn, whatever the depth, and he starts at
            // 0.6 m. A crate 1 m deep ends at 2.1 m, and he has to get beyond 2.3 m.
            var thing = yard.Build(new(-60 + aside, height / 2, 1.1f + depth / 2), new(width, height, depth));
            using (yard.World.Enter())
            {
                thing.Transform.Rotation = Rotations.Yaw(turn);
                if (isLoose) thing.Add(new Body { Mass = 15 });
            }
            yard.Put(-60, 0.05f, 0.6f);
            yard.Hold("W+Shift", 1.5);
            Assert.True(yard.Place.Z > 1.3f + depth, $"{aside} m aside and turned by {turn} degrees, it lets him come to {yard.Place}.");
            using var _ = yard.World.Enter();
            // The next round builds in the same place, so the old thing has to go first.
            thing.Destroy();
        }
    }

    [Fact]
    public void His_fists_go_for_whom_he_faces_and_not_for_who_is_nearer_behind_him()
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        // Number 0 stands 1.2 m behind him, number 1 about 3.1 m away in front and a little aside.
        // Every blow must land on number 1, and he has to close that gap himself to end within 1.3
        // m.
        people.Put(yard, new(0, 0, -1.2f));
        var ahead = people.Put(yard, new(0.8f, 0, 3));
        yard.Hold("MouseLeft", 3);
        Assert.True(people.Struck.Count >= 2);
        Assert.All(people.Struck, person => Assert.Equal(1, person));
        Assert.InRange(Vector3.Distance(ahead.Position, yard.Place), 0.55f, 1.3f);
    }

    [Theory]
    [InlineData("F")]
    [InlineData("1")]
    public void The_kick_has_a_key_of_its_own_beside_that_of_its_slot(string key)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give Kick");
        yard.Hold(key, 0.2);
        Assert.Equal("ForceKick", yard.Body.State().Name);
    }

    [Fact]
    public void In_flight_he_has_no_weight_goes_where_he_looks_and_hovers_without_a_wish()
    {
        using var yard = new Yard(50);
        using var _ = yard.World.Enter();
        var flier = yard.Build(new(-60, 20, 0), Vector3.One);
        var body = flier.Add(new Body());
        var flight = new FlyHumanoidMovementController(new(NormalSpeed: 10, SprintSpeed: 30, FlyAcceleration: 4), yard.Find<ISoundManager>());
        flight.Init(body, flier.Add(new Animator()));
        var wish = new FlyMovementInput { ForwardInput = 1, LookDirection = Vector3.UnitX, NeedRotate = true };
        // The controller is stepped from the callback with the same wish again and again; no actor
        // or key takes part.
        yard.Run(2, () => flight.MoveProcess(wish));
        Assert.True(Vector3.Distance(body.Velocity, Vector3.UnitX * 10) < 0.3f);
        // His forward axis has to tip well below the horizon while it still points mainly along X,
        // the way he looks.
        Assert.True(flier.Transform.Forward is { X: > 0.8f, Y: < -0.4f }, "He does not lean into his way.");
        yard.Run(1, () => flight.MoveProcess(wish with { SprintInput = true }));
        // After one second of sprint he is on his way from 10 to 30, so the range rules out both a
        // jump to full speed and no gain at all.
        Assert.InRange(body.Velocity.X, 15, 25);
        yard.Run(0.1, () => flight.MoveProcess(default));
        // The speed must be exactly zero, while the height is compared to the nearest metre only.
        Assert.Equal((Vector3.Zero, 20), (body.Velocity, MathF.Round(flier.Transform.Position.Y)));
    }

    [Fact]
    public void A_gun_goes_up_fires_and_is_loaded_again()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        yard.Press("Q");
        yard.Run(0.2);
        yard.Press("Q", false);
        yard.Frame();
        var ammo = SceneContext.Instance.GetBean<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();
        int full = ammo.GetCartridgeClipSize();
        // He needs this time to get the gun up before it can be aimed and fired.
        yard.Run(1.3);
        var muzzle = yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!;
        yard.Look(0, 25, 0.5);
        yard.Hold("MouseRight", 1);
        yard.Hold("MouseRight+MouseLeft", 0.1);
        // At least one cartridge must be gone and at least one left, so that the reload below has
        // something to fill up and doesn't start from an empty clip.
        Assert.InRange(ammo.GetLoadedAmmo(), 1, full - 1);
        // Firing stops but aiming goes on, so the muzzle is compared at rest. A dot product above
        // 0.98 allows about 11 degrees between gun and view.
        yard.Hold("MouseRight", 0.6);
        // It points where he looks.
        Assert.True(Vector3.Dot(muzzle.Forward, yard.Eye.Transform.Forward) > 0.98f);
        yard.Hold("R", 0.1);
        yard.Run(4);
        Assert.Equal(full, ammo.GetLoadedAmmo());
    }

    /// <summary>He faces the view for a moment after a shot, also while the gun is down already.</summary>
    [Theory]
    [InlineData("D+Shift", 0, 4)]
    [InlineData("D", 0.8, 1.5f)]
    public void After_a_shot_he_gets_away_to_the_side(string keys, double pause, float metres)
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        yard.Run(1.3);
        yard.Hold("MouseRight+MouseLeft", 0.6);
        yard.Run(pause);
        var start = yard.Place;
        // In 0.7 s the first row asks for more than 5.7 m/s on average and the second for more
        // than 2.1 m/s, so he must be quick from the first moments on.
        yard.Hold(keys, 0.7);
        Assert.True(Vector3.Distance(start, yard.Place) > metres);
    }
}
