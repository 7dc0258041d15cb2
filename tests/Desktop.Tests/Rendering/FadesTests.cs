/*
 * Tests how Fades turns the clearance of a thing into an opacity over time. Each frame calls
 * Advance with the new time first and then Follow for each thing, which is known by its number.
 * The clock and the Fades are shared by the steps of a test, so the order of its lines matters.
 */
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine;
using Halyard.Engine.Scenes;

namespace Halyard.Desktop.Tests.Rendering;

public sealed class FadesTests
{
    private readonly Fades fades = new();
    private double now;

    [Fact]
    public void What_is_half_in_the_way_goes_or_stays_but_never_rests_half_way()
    {
        // With a clearance of 0.7 a whole thing stays whole, and after 0.4 has sent it away the
        // same 0.7 leaves it gone. It takes 1 to bring it back.
        Assert.Equal(1, After(1, clearance: 0.7f));
        Assert.InRange(After(0.1, clearance: 0.4f), 0.05f, 0.95f);
        Assert.Equal(0, After(0.2, clearance: 0.4f));
        Assert.Equal(0, After(1, clearance: 0.7f));
        Assert.Equal(1, After(0.4, clearance: 1));
    }

    [Fact]
    public void What_takes_the_number_of_a_neighbour_that_has_gone_is_not_gone_too()
    {
        Assert.Equal(0, After(1, clearance: 0));
        // Nobody follows number 7 in this frame. Whoever comes with it next, and was not in view,
        // starts whole.
        fades.Advance(now += 0.02);
        Assert.Equal(1, fades.Follow(null, 7, 1, isHull: false, wasInView: false));
        fades.Advance(now += 0.02);
        Assert.Equal(1, fades.Follow(null, 7, 1, isHull: false, wasInView: true));
    }

    [Fact]
    public void Who_sits_in_a_car_goes_with_it_and_not_before()
    {
        using var world = new World();
        world.Scenes.Register(new("Test", _ => { }));
        world.Scenes.Load("Test", LoadMode.Alone);
        var car = world.Scenes.Active.AddObject("Car");
        // The clearance of the driver is 0 and he stays; then it is 1 and he goes. The car decides
        // both times.
        Assert.Equal((1, 1), Drive(ofCar: 1, ofDriver: 0));
        Assert.Equal((0, 0), Drive(ofCar: 0, ofDriver: 1));

        (float Car, float Driver) Drive(float ofCar, float ofDriver)
        {
            (float, float) opacity = default;
            for (int frame = 0; frame < 20; frame++)
            {
                fades.Advance(now += 0.02);
                opacity = (fades.Follow(car, 1, ofCar, isHull: true, wasInView: true), fades.Follow(car, 2, ofDriver, isHull: false, wasInView: true));
            }
            return opacity;
        }
    }

    private float After(double seconds, float clearance)
    {
        float opacity = 1;
        // Steps of 0.02 seconds, so 0.1 seconds are some five frames.
        for (double end = now + seconds; now < end; now += 0.02)
        {
            fades.Advance(now);
            opacity = fades.Follow(null, 7, clearance, isHull: false, wasInView: true);
        }
        return opacity;
    }
}
