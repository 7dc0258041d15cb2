/*
 * Orders vehicles and follows them from the fall to the landing, through use and rent, until they
 * are taken back. Most tests go through Order, which checks that delivery is possible and returns
 * the vehicle while it is still in the air. The container may be replaced on landing, so later
 * steps look it up in the depot by its ID. The plane between walls is tested on a track of its own
 * instead of the shared yard.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Activity.Delivery;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class DeliveryTests : IDisposable
{
    private const string Van = "Vehicle/Car/Van", Boat = "Vehicle/Special/Speedboat";

    private readonly Yard yard = new();
    private readonly IVehicleDeliveryManager delivery;
    private readonly VehicleDepot depot;

    public DeliveryTests() => (delivery, depot) = (yard.Find<IVehicleDeliveryManager>(), yard.Find<VehicleDepot>());

    public void Dispose() => yard.Dispose();

    [Theory]
    [InlineData(Van)]
    [InlineData("Vehicle/Moto/Sport")]
    [InlineData("Vehicle/Special/Tank")]
    [InlineData("Vehicle/Special/Helicopter")]
    [InlineData("Vehicle/Special/Plane")]
    [InlineData("Vehicle/Special/Mech")]
    [InlineData("Vehicle/Special/Ball")]
    public void What_he_orders_falls_beside_him_and_stands_there_unharmed(string name)
    {
        yard.Put(-60, 0, 0);
        var falling = Order(name);
        Assert.InRange(falling.Transform.Position.Y, 19, 21);
        Assert.InRange((falling.Transform.Position - yard.Place).Flat().Length(), 5, 30);
        // The vehicle changes hands during the fall, and at no moment may it have two owners or
        // none.
        yard.Run(8, () => Assert.Equal(1, Owners.Count(yard, falling.ID)));

        var landed = depot.Find(falling.ID)!;
        // The ID stays but the object is another one, so the reference from the order is out of
        // date after landing.
        Assert.NotSame(falling, landed);
        Assert.InRange(landed.Transform.Position.Y, -0.3f, 0.3f);
        // Allows a tilt of about eight degrees, as the cosine of that is 0.99.
        Assert.True(landed.Transform.Up.Y > 0.99f);
        Assert.Equal(landed.Status.MaxHealth, landed.Status.CurrentHealth, landed.Status.MaxHealth * 0.01f);
        Assert.DoesNotContain(yard.World.Scenes.AllComponents<VehicleDeliveryBox>(), box => box.Object.IsActiveInTree);
    }

    [Fact]
    public void A_plane_comes_down_clear_of_others_with_its_nose_along_the_free_way()
    {
        using var track = new Track();
        // He looks across a lane between two walls.
        foreach (float side in (float[])[-1, 1])
            track.Yard.Build(Track.Start + new Vector3(side * 9, 2, 100), new(1, 4, 400));
        track.Park(Track.Saloon, Track.Start + Vector3.UnitZ * 9);
        track.Yard.Put(Track.Start.X, 0.05f, Track.Start.Z);
        // Turned by 90 degrees, he faces a wall, so a plane that simply took his direction would
        // come down across the lane.
        track.Yard.World.Commands.Run("hero to 600 0.05 -1200 90");
        track.Do(() => Assert.True(track.Yard.Find<IVehicleDeliveryManager>().OrderVehicle("Vehicle/Special/Plane")));
        var plane = track.Depot.Shown.ToArray().Single(vehicle => vehicle.Info.GetName() == "Vehicle/Special/Plane");
        // The absolute value accepts either direction along the lane.
        Assert.InRange(MathF.Abs(plane.Transform.Forward.Z), 0.99f, 1);
        Assert.InRange(MathF.Abs(plane.Transform.Position.X - Track.Start.X), 0, 4.5f);
    }

    [Fact]
    public void A_boat_comes_down_on_deep_water_and_is_refused_where_there_is_none()
    {
        yard.Put(60, 0, -60);
        // True here means that the vehicle cannot be set down at this place. For a boat that is
        // dry ground, so the answer is the reverse of what the name suggests.
        using (yard.World.Enter()) Assert.True(delivery.IsDeliveryPointInWater(Boat));
        yard.Put(YardScene.Dock.X + 15, 0, YardScene.Dock.Z);
        var boat = Order(Boat);
        yard.Run(8);
        var landed = depot.Find(boat.ID)!.Transform.Position;
        Assert.Equal(YardScene.Dock.Y, landed.Y, 0.6f);
    }

    [Fact]
    public void A_new_order_takes_back_what_he_has_not_used_and_never_what_he_drives()
    {
        yard.Put(-60, 0, 0);
        var van = Order(Van);
        Assert.False(delivery.IsCanOrderVehicle(Van));
        yard.Run(6);
        yard.Act("go vehicle 20");
        yard.Hold("E", 0.1);
        yard.Run(4);
        Assert.True(yard.Player.IsCarIDPlayer(van.ID));
        // The time of a borrowed one runs while he drives it.
        var rent = yard.Find<IRentManager>();
        using (yard.World.Enter()) rent.RentItem(Van, 100);
        yard.Run(5);
        // About five of the 100 seconds are gone, all of them spent at the wheel.
        Assert.InRange(rent.GetRentTimeLeft(Van), 94, 95);

        var taxi = Order("Vehicle/Car/Taxi");
        yard.Run(1);
        var coupe = Order("Vehicle/Car/CoupeA");
        yard.Run(1);
        Assert.True(yard.Player.IsCarIDPlayer(van.ID));
        // The taxi was never used, so the order for the coupe takes it back. The van stays because
        // he is driving it, which makes two.
        Assert.True(delivery.IsDeliveredVehicle(van.ID) && delivery.IsDeliveredVehicle(coupe.ID) && !delivery.IsDeliveredVehicle(taxi.ID));
        Assert.Equal(2, depot.Shown.Length);
    }

    [Theory]
    [InlineData(Van)]
    [InlineData("Vehicle/Special/Mech")]
    [InlineData("Vehicle/Special/Helicopter")]
    public void What_he_has_paid_for_waits_however_far_he_goes_and_can_be_brought_after_him(string name)
    {
        yard.Put(-85, 0, -85);
        var ordered = Order(name);
        yard.Run(6);
        var place = depot.Find(ordered.ID)!.Transform.Position;
        yard.Put(85, 0, 85);
        yard.Run(3);
        yard.Put(-85, 0, -85);
        yard.Run(2);
        Assert.InRange(Vector3.Distance(place, depot.Find(ordered.ID)!.Transform.Position), 0, 0.5f);
        // He is back beside the one he ordered, so a second of the same name is refused.
        Assert.False(delivery.IsCanOrderVehicle(name));

        yard.Put(85, 0, 85);
        // From the far corner the order is accepted again, and a new ID shows that it is another
        // vehicle.
        Assert.NotEqual(ordered.ID, Order(name).ID);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_borrowed_vehicle_goes_back_when_he_leaves_it_unless_he_borrows_it_again(bool isRenewed)
    {
        yard.Put(-60, 0, 0);
        var van = Order(Van);
        var rent = yard.Find<IRentManager>();
        using (yard.World.Enter()) rent.RentItem(Van, 1);
        yard.Run(6);
        yard.Act("go vehicle 20");
        yard.Hold("E", 0.1);
        yard.Run(6);
        Assert.True(yard.Player.IsCarIDPlayer(van.ID));
        // At 0 the time has run out but the rent is not over, because he is still inside.
        Assert.Equal(0, rent.GetRentTimeLeft(Van));

        yard.Hold("E", 0.1);
        // Waits for -1, which marks the rent as ended once he is out. The limit of 400 frames
        // keeps a failure from looping for ever.
        for (int frame = 0; frame < 400 && rent.GetRentTimeLeft(Van) >= 0; frame++) yard.Frame();
        Assert.Equal(-1, rent.GetRentTimeLeft(Van));
        Assert.NotNull(depot.Find(van.ID));
        using (yard.World.Enter())
        {
            // The renewal must come while the question is still open, before Escape turns it down.
            if (isRenewed) rent.RentItem(Van, 100);
        }
        // At first the question ignores what he presses for the road.
        yard.Run(1);
        yard.Hold("Escape", 0.1);
        yard.Run(0.5);
        Assert.Equal(isRenewed, depot.Find(van.ID) != null);
    }

    /// <summary>The vehicle as it begins to fall.</summary>
    private VehicleContainer Order(string name)
    {
        using (yard.World.Enter())
        {
            Assert.True(delivery.IsCanOrderVehicle(name) && !delivery.IsDeliveryPointInWater(name));
            delivery.OrderVehicle(name);
        }
        // Expects exactly one shown vehicle of that name, so a test cannot call this while an
        // older one of the same kind is still there.
        return depot.Shown.ToArray().Single(vehicle => vehicle.Info.GetName() == name);
    }
}
