/*
 * Plays two scenes with a transformer robot, each in a Ring of its own. One sends him from robot
 * to car under a low roof and back, following his id between the people's registry and the vehicle
 * depot. The other shoots at the edge of his chest.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Boss;

public sealed class RobotTests
{
    [Fact]
    public void A_robot_keeps_id_and_health_in_both_shapes_and_never_stands_up_under_a_low_roof()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var (robots, depot) = (ring.Yard.Find<ITransformerManager>(), ring.Yard.Find<VehicleDepot>());
        int id = 0;
        // So near that whoever is disturbed as a car stands up as soon as he can.
        ring.Do(() => id = robots.SpawnTransformRobot(new("Transformer/TransformerCivilian"), Ring.At(0, 0.05f, 20), Rotations.Yaw(180)));
        // With 37 points his share must be neither empty nor full, so the equal share checked
        // later can't come from a default.
        ring.Registry.Find(id)!.Status.CurrentHP = 37;
        float health = robots.GetHealthShare(id);
        Assert.InRange(health, 0.01f, 0.99f);
        ring.Build(new(0, 3, 20), new(6, 0.4f, 8));
        ring.Do(() => robots.BeginTransformationToVehicle(id));
        ring.Until(() => depot.Find(id) != null, 4);
        // The id lives in just one of the two at a time: depot while he is a car, registry while
        // he stands.
        Assert.Equal((37f, null), (depot.Find(id)!.Status.CurrentHealth, ring.Registry.Find(id)));
        Assert.Equal(health, robots.GetHealthShare(id));
        Assert.False(robots.CanTransformationToRobot(id));
        ring.Do(() => robots.MakeSmart(id));

        ring.Until(() => ring.Registry.Find(id) != null, 20);
        Assert.Equal((37f, null), (ring.Registry.Find(id)!.Status.CurrentHP, depot.Find(id)));
        Assert.True(MathF.Abs(Ring.PlaceOf(ring.Registry.Find(id)!).Z - 20) > 3, "He has driven out from under the roof.");
    }

    [Fact]
    public void A_shot_at_the_side_of_a_robots_chest_strikes_him()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Pistol/Pistol9mm");
        ring.Run(1);
        var robot = ring.Spawn("Transformer/TransformerCivilian Npc", 0, 8, NPCBehaviourType.QuestActor1);
        float health = robot.Status.CurrentHP;
        // The aim is in the robot's own space, 0.4 aside and 2 up, whichever way he faces.
        ring.Shoot(() => robot.Presenter.GetTransform().ToWorld(new(0.4f, 2, 0)));
        Assert.True(robot.Status.CurrentHP < health);
    }
}
