/*
 * Checks what trigger zones tell the listeners on both sides when bodies come, stay, sleep, move
 * away, are switched off or are destroyed. Each test steps the world first and then compares the
 * whole list of messages, so a doubled or missing one fails as well.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

public class TriggerTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_zone_notices_all_that_moves_awake_or_not(bool isKinematic)
    {
        using var test = new TestWorld();
        test.AddFloor();
        var zone = test.AddStanding(new(0, 1, 0), new(4, 2, 4), "Zone");
        zone.IsTrigger = true;
        var listener = zone.Object.Add<Listener>();
        var box = test.AddBox(new(10, 0.5f, 0));
        box.IsKinematic = isKinematic;
        var visitor = box.Object.Add<Listener>();
        test.Step(2);
        Assert.Empty(listener.Told);

        box.Transform.Position = new(0, 0.5f, 0);
        test.Step();
        Assert.Equal(["enter Box"], listener.Told);
        Assert.Contains("enter Zone", visitor.Told);
        test.Step(100);
        Assert.True(box.IsAsleep);
        // Stays are counted once a step, even while the box sleeps: ten steps have to add exactly
        // ten.
        int stays = listener.Stays;
        test.Step(10);
        Assert.Equal(stays + 10, listener.Stays);
        box.Transform.Position = new(10, 0.5f, 0);
        test.Step();
        Assert.Equal(["enter Box", "exit Box"], listener.Told);
    }

    [Fact]
    public void Whoever_is_switched_off_inside_has_left()
    {
        using var test = new TestWorld();
        var zone = test.AddStanding(Vector3.Zero, new(4), "Zone");
        zone.IsTrigger = true;
        var listener = zone.Object.Add<Listener>();
        var boxes = new[] { test.AddBox(Vector3.Zero), test.AddBox(Vector3.One), test.AddBox(-Vector3.One) };
        // Kinematic boxes do not fall, so none leaves the zone by itself.
        foreach (var box in boxes) box.IsKinematic = true;
        test.Step();
        boxes[0].Object.IsActive = false;
        boxes[1].Object.Destroy();
        test.Step(2);
        // Switching off and destroying each give one exit, and the second step must not repeat
        // them.
        Assert.Equal(["enter Box", "enter Box", "enter Box", "exit Box", "exit Box"], listener.Told);

        // This listener comes after the box has entered, so it hears of the leaving alone.
        var visitor = boxes[2].Object.Add<Listener>();
        zone.Object.IsActive = false;
        test.Step();
        Assert.Equal(["exit Zone"], visitor.Told);
    }

    [Fact]
    public void A_sensor_on_a_body_sees_walls_and_not_its_own_body()
    {
        using var test = new TestWorld();
        test.AddStanding(new(0, 0, 2), Vector3.One, "Wall");
        var car = test.AddBox(Vector3.Zero);
        car.UsesGravity = false;
        var sensor = car.Object.AddChild("Sensor");
        // The sensor reaches from z 0 to 2. It overlaps both its own car around 0 and the wall,
        // which begins at 1.5.
        sensor.Add(new BoxCollider { Centre = new(0, 0, 1), Size = new(1, 1, 2), IsTrigger = true });
        var listener = sensor.Add<Listener>();
        test.Step(3);
        Assert.Equal(["enter Wall"], listener.Told);
        // Without gravity, any movement would mean that the sensor had pushed against the wall.
        Assert.Equal(Vector3.Zero, car.Transform.Position);
    }
}
