using Halyard.Engine.Maths;
using Halyard.Game.Mission.Activity.Balloons;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class BalloonTests : IDisposable
{
    private readonly Yard yard = new();
    private readonly AerostatManager balloons;
    private readonly TowRope rope;

    public BalloonTests() => (balloons, rope) = (yard.Find<AerostatManager>(), yard.Find<TowRope>());

    public void Dispose() => yard.Dispose();

    [Fact]
    public void A_balloon_lifts_a_van_which_follows_him_until_he_outruns_it_and_a_shot_drops_it()
    {
        yard.Put(-60, 0, 60, yaw: 180);
        yard.World.Commands.Run("give Weapon/Launcher/AerostatLauncher");
        yard.World.Commands.Run("give Ammo/Aerostats 20");
        yard.World.Commands.Run("spawn Vehicle/Car/Van 12");
        var van = Assert.Single(yard.Find<VehicleDepot>().Shown);
        void HasOneOwner() => Assert.Equal(1, Owners.Count(yard, van.ID));
        yard.Run(3.5);
        yard.Act("aim spawned");
        yard.Hold("MouseLeft", 0.1);
        double next = 0;
        yard.Run(20, () =>
        {
            if (yard.World.Clock.Now < next) return;
            next = yard.World.Clock.Now + 0.5;
            Console.WriteLine($"{van.Transform.Position.Y:0.0} {van.Body.Velocity.Y:0.0} {balloons.LiftOf():0.0}");
        });
        Assert.InRange(van.Transform.Position.Y, 8, 13);
        Assert.False(Stands(van));

        yard.Act("aim spawned");
        yard.Hold("B", 0.1);
        Assert.Equal(van.ID, rope.BindedId);
        yard.Run(6, HasOneOwner);
        Assert.InRange(Away(van), 0, 4);

        // He runs, and is too far away from some moment on. The rope holds for five seconds more.
        double tight = 0;
        yard.Hold("W+Shift", 12, () => tight += rope.IsTowing && Away(van) > rope.BindBreakDistance ? 1 / 60.0 : 0);
        Assert.Equal((false, 5.0), (rope.IsTowing, Math.Round(tight, 1)));

        yard.World.Commands.Run("give Weapon/Pistol/Pistol9mm");
    }

    private float Away(VehicleContainer vehicle) => (vehicle.Transform.Position - yard.Place).Flat().Length();

    private static bool Stands(VehicleContainer vehicle) => vehicle.Transform.Position.Y < 0.5f;
}
