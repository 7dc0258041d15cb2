using System.Numerics;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Map;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Streets;

[NeedsCity]
public sealed class CityStreetTests
{
    [Fact]
    public void Every_street_scene_finds_its_ground_and_supplies_are_never_far()
    {
        using var city = Yard.City(60);
        var scenes = city.Find<PseudoActivityManager>().AllObjects.OfType<TimelinePseudoActivity>().ToLookup(scene => scene.Object.Name);
        foreach (var plan in StreetScenePlan.Read(city.World.Content, new(StreetScenePlan.File)).Where(plan => plan.Timeline != ""))
            Assert.Equal((plan.Timeline, plan.Count + plan.Near.Length), (plan.Timeline, scenes[plan.Timeline].Count()));
        var drops = city.World.Scenes.FindComponent<SupplyDropPoints>()!.Points;
        // Those beyond the sea walls are left to the gulls.
        foreach (var door in city.World.Scenes.FindComponent<MapPlacesHelper>()!.Places.Where(place => place.PlaceType is PlaceType.Police or PlaceType.Hospital or PlaceType.Home))
            Assert.True(drops.Min(drop => Vector3.Distance(drop, door.PlacePoint.Position)) < 260, $"Nothing falls near {door.Name}.");
    }
}
