/*
 * Checks two kinds of turret by calling AimProcess by hand with a fixed time step and reading the
 * turn of the tower and the pitch of the barrel. The constructor builds a chain of hull, tower,
 * barrel and muzzle in a fresh world for each test case, since xUnit makes a new instance every
 * time.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Tests.Mission.Vehicle;

public sealed class TurretTests : IDisposable
{
    private readonly TestWorld test = new();
    private readonly Transform tower, barrel, muzzle;

    public TurretTests()
    {
        using var _ = test.World.Enter();
        var hull = test.World.Scenes.Active.AddObject("Hull");
        // The hull is moved and turned by 50 degrees, so a turret that mixed up world and hull
        // angles would fail.
        hull.Transform.Place(new(10, 3, -5), Rotations.Yaw(50));
        tower = Place(hull, new(0, 1.8f, -0.4f));
        barrel = Place(tower.Object, new(0, 0.3f, 1));
        muzzle = Place(barrel.Object, new(0, 0, 3.5f));
    }

    public void Dispose() => test.Dispose();

    /// <summary>Headings and elevations in degrees, as the hull sees them.</summary>
    [Theory]
    [InlineData(120, 0, 120, 0)]
    [InlineData(-170, 25, -170, 25)]
    [InlineData(30, 80, 30, 60)]
    [InlineData(0, -30, 0, -5)]
    [InlineData(150, 0, 60, 0, 60)]
    [InlineData(-150, 0, -60, 0, 60)]
    public void It_points_at_its_aim_as_far_as_its_limits_let_it(float heading, float up, float towerAt, float barrelAt, float traverse = 180)
    {
        var gun = new NonPhysicsTurret(TurretSlot.MainGun, tower, barrel, [muzzle]) { LeftTraverse = traverse, RightTraverse = traverse };
        // The aim is 4 km off, so the barrel's own shift as the tower turns hardly changes the
        // angle. Pitch counts downwards, hence the minus.
        var aim = barrel.Position + Vector3.Transform(Vector3.UnitZ * 4000, Rotations.Yaw(50) * Rotations.Euler(-up, heading, 0));
        gun.AimProcess(aim, 0.1f);
        // One step of 0.1 s may turn the tower by 3 degrees at most; the 80 further steps allow
        // 240, enough for 170.
        Assert.Equal(MathF.Min(3, MathF.Abs(heading)), Rotations.Angle(Quaternion.Identity, tower.LocalRotation), 0.05);
        for (int i = 0; i < 80; i++) gun.AimProcess(aim, 0.1f);
        Assert.Equal(towerAt, Numbers.TurnBetween(0, tower.LocalEuler.Y), 0.1);
        Assert.Equal(barrelAt, Numbers.TurnBetween(0, -barrel.LocalEuler.X), 0.1);
    }

    /// <summary>Also from straight behind, where no twist to either side is the shorter one.</summary>
    [Theory]
    [InlineData(90)]
    [InlineData(180)]
    public void A_heavy_tower_swings_a_little_beyond_its_aim_and_lags_behind_its_hull(float heading)
    {
        var gun = new PhysicsTurret(TurretSlot.MainGun, tower, barrel, [muzzle]);
        var hull = tower.Object.Parent!.Transform;
        var aim = barrel.Position + Vector3.Transform(Vector3.UnitZ * 4000, Rotations.Yaw(50 + heading));
        float most = 0, turned = 0;
        for (int i = 0; i < 250; i++)
        {
            gun.AimProcess(aim, 0.02f);
            float now = MathF.Abs(Numbers.TurnBetween(0, tower.LocalEuler.Y));
            Assert.InRange(MathF.Abs(now - turned), 0, 3);
            (turned, most) = (now, MathF.Max(most, now));
        }
        Assert.Equal(heading, turned, 0.5);
        // Angles fold at 180, so a swing beyond it can't be seen there.
        if (heading < 180) Assert.InRange(most - heading, 0.5, 12);

        hull.Rotation = Rotations.Yaw(70);
        gun.AimProcess(aim, 0.02f);
        // The hull turned by 20 degrees, and the tower may have made up for only about half of
        // that after one step.
        Assert.Equal(heading - 10, MathF.Abs(Numbers.TurnBetween(0, tower.LocalEuler.Y)), 1.5);
    }

    private static Transform Place(SceneObject under, Vector3 place)
    {
        var part = under.AddChild("Part").Transform;
        part.LocalPosition = place;
        return part;
    }
}
