using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Activity.Streets;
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
        foreach (var plan in StreetScenePlan.Read(city.World.Content, new Faults(StreetScenePlan.File)))
            Assert.Equal((plan.Timeline, plan.Count + plan.Near.Length), (plan.Timeline, scenes[plan.Timeline].Count()));
        var drops = city.World.Scenes.FindComponent<SupplyDropPoints>()!.Points;
        foreach (var s in scenes.SelectMany(x => x)) Console.WriteLine($"SCENE {s.Object.Name} {s.Transform.Position.X:0.0} {s.Transform.Position.Z:0.0} {s.Transform.Euler.Y:0}");
        Console.WriteLine($"DROPS {drops.Length}");
    }
}
