/*
 * Checks that placed things follow the sectors they stand in, once through a helper manager that
 * keeps lists of lanterns and once through a stash that switches whole objects on and off. Both
 * are filled first and change only when the sectors are updated, so the test calls that update by
 * hand after moving something.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Tests.Mission.Location;

public sealed class PlacedThingTests
{
    public sealed class Lantern : Component;

    [Singleton]
    public sealed class LanternManager : HelperManager<Lantern>;

    [Fact]
    public void Things_live_and_rest_with_their_sectors()
    {
        using var test = new TestWorld();
        var sectors = new SectorManager { Config = new(new(new(-1350), new(1350))) };
        var (lanterns, stash) = (new LanternManager(), new StashManager());
        test.Begin(scene =>
        {
            scene.AddObject("Sectors").Add(sectors);
            scene.AddObject("Lanterns").Add(lanterns);
            scene.AddObject("Stash").Add(stash);
        }, new() { IsTestContext = true });
        Lantern near = Place(5), next = Place(8), far = Place(500);
        // The order is deliberately not that of distance: AllObjects must keep it, while
        // ActiveObjects later lists the far one last because it woke last.
        var location = test.AddObject("Location").Add(new SectorHelper<Lantern> { Elements = [far, near, next] });
        var keeper = test.AddObject("Keeper").Transform;

        lanterns.Take(location);
        stash.InitStashing(new() { SectorStaticObjects = [near.Object, far.Object] });
        Assert.Equal((false, false), AreOn());
        Assert.Equal([far, near, next], lanterns.AllObjects);
        Assert.Empty(lanterns.ActiveObjects);
        sectors.UpdateActiveSectorsNow();
        Assert.Equal([near, next], lanterns.ActiveObjects);
        Assert.Equal((true, false), AreOn());
        // Moving the lantern without a sector update is enough for ObjectIsActivated to deny it,
        // though ActiveObjects goes on listing it below.
        next.Transform.Position = new(40, 0, 0);
        Assert.True(lanterns.ObjectIsActivated(near));
        Assert.False(lanterns.ObjectIsActivated(next));

        keeper.Position = new(500, 0, 0);
        // The keeper holds the sectors within 30 metres of X 500 awake, and is taken off again
        // with the same transform and radius.
        sectors.AddAdditionalTrackTransform(keeper, 30);
        sectors.UpdateActiveSectorsNow();
        Assert.Equal([near, next, far], lanterns.ActiveObjects);
        Assert.Equal((true, true), AreOn());
        sectors.RemoveAdditionalTrackTransform(keeper, 30);
        sectors.UpdateActiveSectorsNow();
        Assert.Equal([near, next], lanterns.ActiveObjects);
        Assert.Equal((true, false), AreOn());

        // The helper takes its lanterns along out of both lists, which are looked at after a step.
        location.Object.Destroy();
        test.Step();
        Assert.Empty(lanterns.AllObjects);
        Assert.Empty(lanterns.ActiveObjects);

        (bool Near, bool Far) AreOn() => (near.Object.IsActive, far.Object.IsActive);

        Lantern Place(float x)
        {
            var lantern = test.AddObject("Lantern").Add(new Lantern());
            lantern.Transform.Position = new(x, 0, 0);
            return lantern;
        }
    }
}
