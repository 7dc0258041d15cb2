/*
 * Plays two scenes with the aerostat launcher in a yard of the test's own: a van that is lifted,
 * towed on a rope and shot down again, and a person who is lifted and held. Each scene sets up
 * through console commands, then acts by keys and looks as a player would, and reads heights and
 * distances from the world. The steps build on each other, so a changed wait or place shifts what
 * the later ones find.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class BalloonTests : IDisposable
{
    private readonly Yard yard = new();
    private readonly TowRope rope;

    /// <summary>
    /// A field initialiser cannot read another instance field, so the rope is looked up here, once
    /// the yard exists.
    /// </summary>
    public BalloonTests() => rope = yard.Find<TowRope>();

    public void Dispose() => yard.Dispose();

    [Fact]
    public void A_balloon_lifts_a_van_which_follows_him_until_he_outruns_it_and_a_shot_drops_it()
    {
        yard.Put(-60, 0, 60, yaw: 180);
        yard.World.Commands.Run("give Weapon/Launcher/AerostatLauncher");
        yard.World.Commands.Run("give Ammo/Aerostats 20");
        yard.World.Commands.Run("spawn Vehicle/Car/Van 12");
        var van = Assert.Single(yard.Find<VehicleDepot>().Shown.ToArray());
        // Handed to the runs as their callback, so that a moment with no owner or with two fails
        // as well, and not just a wrong end state.
        void HasOneOwner() => Assert.Equal(1, Owners.Count(yard, van.ID));
        yard.Run(3.5);
        yard.Act("aim spawned");
        yard.Hold("MouseLeft", 0.1);
        yard.Run(15, HasOneOwner);
        float height = van.Transform.Position.Y;
        Assert.InRange(height, 9, 12);

        // It need not hang right behind the crosshair.
        yard.Act("aim spawned");
        yard.Look(12, 8, 0.2);
        Assert.NotEqual(van.ID, yard.Find<ICameraManager>().GetCameraFocus(0).HitId);
        yard.Hold("B", 0.1);
        Assert.Equal(van.ID, rope.BoundId);
        yard.Look(-12, -8, 0.2);
        yard.Run(6, HasOneOwner);
        Assert.InRange(Away(van), 0, 4);

        // A beam high over his head holds the van back. From ten metres on the rope lasts for five seconds.
        yard.Build(new(-60, 13, 30), new(60, 16, 1));
        double tight = 0;
        yard.Hold("W", 15, () =>
        {
            HasOneOwner();
            // Adds up the seconds for which the rope holds beyond its break distance, counting
            // each call as a sixtieth: 300 calls make the five seconds in the middle of the range
            // below.
            if (rope.IsTowing && Away(van) > rope.BindBreakDistance) tight += 1 / 60.0;
        });
        Assert.False(rope.IsTowing);
        Assert.InRange(tight, 4, 6);
        Assert.InRange(van.Transform.Position.Y, 7.5f, 13);

        yard.Put(-75, 0, 45);
        yard.World.Commands.Run("give Weapon/Rifle/AssaultRifle");
        yard.World.Commands.Run("give Ammo/AssaultRifleAmmo 100");
        yard.Run(4);
        yard.Press("MouseRight");
        yard.Run(0.5);
        yard.Act("aim balloon");
        yard.Hold("MouseLeft", 0.5);
        yard.Run(4, HasOneOwner);
        // It may land on its roof.
        Assert.InRange(van.Transform.Position.Y, -0.5f, 2.5f);
        Assert.Equal(1, yard.Find<IGameStatisticsManager>().GetRate(GameStatisticsType.UseAerostat));
    }

    [Theory]
    [InlineData("NPC/Boxer1")]
    [InlineData("NPC/Police1Weak")]
    [InlineData("NPC/Mafia1")]
    public void A_balloon_lifts_a_person_gently_to_seven_metres_and_holds_him_there(string person)
    {
        yard.Put(-60, 0, 60, yaw: 180);
        yard.World.Commands.Run("freeze health on");
        yard.World.Commands.Run("give Weapon/Launcher/AerostatLauncher");
        yard.World.Commands.Run("give Ammo/Aerostats 20");
        yard.World.Commands.Run($"spawn {person} 9");
        yard.Run(3.5);
        yard.Act("aim spawned");
        yard.Hold("MouseLeft", 0.1);
        yard.Run(1);
        // Takes the first entry of the registry, which must therefore be the person spawned above.
        var people = yard.Find<NPCRegistry>().GetEnumerator();
        Assert.True(people.MoveNext());
        var lifted = people.Current;
        float highest = 0;
        yard.Run(18, () =>
        {
            Assert.Equal(NPCState.Aerostat, lifted.CurrentState);
            // Keeps the peak, because the height at the end would not show that he had overshot.
            highest = MathF.Max(highest, lifted.GetInstancePosition().Y);
        });
        Assert.InRange(lifted.GetInstancePosition().Y, 5.5f, 8);
        Assert.InRange(highest, 5.5f, 9);
        Assert.Equal(lifted.Status.MaxHP, lifted.Status.CurrentHP, 1f);
    }

    /// <summary>
    /// Distance over the ground only. The van hangs 9 or more up, so a range of 0 to 4 could not
    /// hold if height counted.
    /// </summary>
    private float Away(VehicleContainer vehicle) => (vehicle.Transform.Position - yard.Place).Flat().Length();
}
