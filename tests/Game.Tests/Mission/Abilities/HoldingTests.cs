/*
 * Checks how the hero holds a man by telekinesis and how he lifts, carries and throws vehicles.
 * One press of the key takes hold and a second one lets go or throws, so the tests tap it, wait
 * for the movement to end and look at the state of his body. Vehicles are spawned ahead of him
 * before he is turned or walled in. Their places come from the script's report or from the depot.
 */
using System.Numerics;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Abilities;

/// <summary>What he lifts without touching it, and what he lifts with both hands.</summary>
public class HoldingTests
{
    [Fact]
    public void A_held_man_follows_the_view_costs_stamina_and_is_let_go_by_a_press_or_a_blow()
    {
        using var ring = new Ring();
        ring.Cheat("give Telekinesis");
        var man = ring.Spawn(Ring.PasserBy, 0, 6);
        ring.Run(0.3);
        ring.Yard.Act("aim 0 61.2 6");
        float stamina = ring.Yard.Player.GetPlayerStamina();
        // A key that stays down is one press.
        ring.Yard.Press("3");
        ring.Yard.Look(0, 25, 0.5);
        ring.Yard.Look(60, 0, 1);
        ring.Yard.Press("3", false);
        ring.Run(0.05);
        // At 15 a second, 1.4 s of holding cost 21, and 17 to 25 are accepted.
        Assert.Equal(15 * 1.4f, stamina - ring.Yard.Player.GetPlayerStamina(), 4f);
        var eye = ring.Yard.Eye.Transform;
        // The product of two unit vectors is the cosine of the angle between them. 0.93 allows him
        // to hang about 21 degrees off the middle of the view.
        Assert.InRange(Vector3.Dot((man.GetInstancePosition() - eye.Position) / Vector3.Distance(man.GetInstancePosition(), eye.Position), eye.Forward), 0.93f, 1);
        Assert.True(Ring.PlaceOf(man).Y > 1, $"He hangs at {Ring.PlaceOf(man)}.");

        // The long press above counted once and took hold of him, so this is the second press,
        // which drops him.
        ring.Yard.Hold("3", 0.1);
        ring.Run(1.5);
        Assert.True(Ring.PlaceOf(man).Y < 1, $"He still hangs at {Ring.PlaceOf(man)}.");
    }

    [Fact]
    public void A_car_goes_up_is_carried_and_flies_where_he_looks()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give CarThrow");
        yard.World.Commands.Run("give Weapon/Pistol/Pistol9mm");
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanA 3");
        yard.Run(1);
        yard.Hold("3", 0.1);
        yard.Run(1.6);
        var state = yard.Find<ScriptHands>().TellSpawned()!;
        Assert.Equal("CarGrabbed", yard.Body.State().Name);
        // The second number of the position is the height.
        Assert.InRange((double)state["position"]![1]!, 1.9, 3.5);
        // He keeps it up under blows.
        for (int i = 0; i < 60; i++)
        {
            // Sixty blows at 0.05 s make three seconds, and the height is checked after each blow,
            // so that a car that sinks and rises again is noticed too.
            yard.World.Commands.Run("hero hurt 0.5");
            yard.Run(0.05);
            Assert.InRange((double)yard.Find<ScriptHands>().TellSpawned()!["position"]![1]!, 1.9, 3.5);
        }
        var from = yard.Place;
        yard.Hold("W", 2);
        Assert.Equal("CarGrabbed", yard.Body.State().Name);
        // Under the load he makes only 0.6 to 1.1 m/s.
        Assert.InRange(yard.Place.Z - from.Z, 1.2f, 2.2f);
        yard.Hold("3", 0.1);
        yard.Run(1.6);
        state = yard.Find<ScriptHands>().TellSpawned()!;
        // A car that no longer exists counts as thrown as well. Otherwise it must be more than 10
        // m away from him.
        Assert.True(state == null || (double)state["distance"]! > 10, $"{state}");
        Assert.Equal("Ground", yard.Body.State().Name);
    }

    [Theory]
    [InlineData("Vehicle/Car/Van", true)]
    [InlineData("Vehicle/Moto/Chopper", true)]
    [InlineData("Vehicle/Bicycle/City", true)]
    [InlineData("Vehicle/Special/Mech", false)]
    [InlineData("Vehicle/Special/Tank", false)]
    [InlineData("Vehicle/Special/Ball", false)]
    public void He_lifts_cars_and_two_wheelers_but_no_walking_or_tracked_machine(string vehicle, bool isLifted)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give CarThrow");
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run($"spawn {vehicle} 3.5");
        yard.Run(1);
        yard.Hold("3", 0.1);
        yard.Run(1.6);
        // Both halves must agree: what he lifts brings no notice, and what he cannot lift leaves
        // his hands empty and tells him so.
        Assert.Equal((isLifted, isLifted ? SituationType.None : SituationType.NothingToLift),
            (yard.Body.State().Name == "CarGrabbed", yard.Find<Notification>().Current));
    }

    [Theory]
    [InlineData(150, -150)]
    [InlineData(90, 0)]
    public void He_lifts_the_car_that_the_player_looks_at_or_that_stands_beside_him(float turn, float look)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give CarThrow");
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run("spawn Vehicle/Car/Van 3.5");
        // The van was spawned while he faced it and stays there. In the first case he is turned by
        // 150 and the view back by 150, so he looks at it over his shoulder. In the second it
        // stands at his side and the view is left alone.
        yard.Put(60, 0.05f, -60, turn);
        if (look != 0) yard.Look(look, 0, 0.3);
        yard.Run(0.5);
        yard.Hold("3", 0.1);
        yard.Run(1.6);
        Assert.Equal("CarGrabbed", yard.Body.State().Name);
    }

    /// <param name="aside">Metres to the right of the lane's middle at which he walks: near a wall he holds it off.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1.2f)]
    public void In_a_lane_narrower_than_the_car_he_carries_it_lengthwise_and_in_no_wall(float aside)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give CarThrow");
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanA 3");
        yard.Run(1);
        yard.Hold("3", 0.1);
        yard.Run(1.6);
        var car = yard.Find<VehicleDepot>().Shown.ToArray().Single();
        // The car starts crosswise, with its length along x. Without this the test could pass
        // without any turning.
        Assert.InRange(MathF.Abs(car.Transform.Forward.X), 0.99f, 1.01f);
        // The walls stand 2 m to either side of the lane's middle and are 0.4 m thick, so the lane
        // is 3.6 m wide. With an aside of 1.2 its middle lies at x 58.8 while he walks at x 60.
        foreach (int side in (int[])[-1, 1]) yard.Build(new(60 - aside + side * 2, 4, -50), new(0.4f, 8, 16));
        yard.Hold("W", 4);
        Assert.Equal("CarGrabbed", yard.Body.State().Name);
        var (place, half) = (car.Transform, car.Info.VehicleDimensions / 2);
        // How far the turned car reaches sideways from its middle: half its length when it lies
        // crosswise, half its width when it lies lengthwise, and a mixture in between.
        float reach = MathF.Abs(place.Forward.X) * half.Z + MathF.Abs(place.Right.X) * half.X;
        // The walls begin 1.8 m from the middle, so 15 cm of overlap are tolerated.
        Assert.InRange(MathF.Abs(place.Position.X - 60 + aside) + reach, 0, 1.95f);
    }

    [Fact]
    public void A_thrown_car_beats_whoever_stands_there_for_the_hero_and_spares_him()
    {
        using var ring = new Ring();
        ring.Cheat("give CarThrow");
        ring.Cheat("spawn Vehicle/Car/Van 4");
        ring.Run(1);
        ring.Yard.Hold("3", 0.1);
        ring.Run(1.6);
        // He is spawned only once the car is up, and stands in the line of the throw.
        var man = ring.Spawn(Ring.PasserBy, 0, 14, NPCBehaviourType.QuestActor1);
        float before = ring.Yard.Find<IExpManager>().GetLevelProgress();
        ring.Yard.Hold("3", 0.1);
        ring.Until(() => man.Status.IsDead, 3);
        ring.Run(1);
        // The progress rises only if the death is credited to the hero, although it was the car
        // that struck.
        Assert.True(ring.Yard.Find<IExpManager>().GetLevelProgress() > before, "Nobody has beaten him.");
        Assert.Equal((100f, "DefaultPlayerActor"), (ring.Yard.Player.GetPlayerHP(), ring.Yard.Actor));
    }
}
