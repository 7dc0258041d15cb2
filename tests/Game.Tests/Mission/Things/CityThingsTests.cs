using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Things.Flocks;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Things.Mines;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Things;

[NeedsCity]
public sealed class CityThingsTests
{
    [Fact]
    public void The_city_has_its_things_and_a_felled_lamp_takes_its_light_and_its_room_along()
    {
        using var city = Yard.City(60);
        var (world, manager) = (city.World, city.Find<PDOManager>());
        var spawners = world.Scenes.FindComponent<PickupSpawnerHelper>()!.PickupSpawners.ToLookup(spawner => spawner.PickupName);
        var kinds = manager.All.ToLookup(prop => prop.Info.GetName());
        // Only quests bring anchors, what Juniper moves and the Mayor's vase, and supply chests stand in the Drydock.
        string[] ofEvents = ["Prop/AnchorBlock", "Prop/MovingBox", "Prop/MayorsVase", "Prop/SupplyChest"];
        Assert.All(city.Find<IDatabaseManager>().GetAllInfoByType<PDOInfo>().Where(kind => !ofEvents.Contains(kind.GetName())),
            kind => Assert.True(kinds[kind.GetName()].Count() >= 8, $"{kind} is rare."));
        Assert.All(["Hook", "Biceps", "Rope"], collection => Assert.Equal(20, spawners["Pickup/Collection/" + collection].Count()));
        Assert.InRange(spawners["Pickup/Currency/Money"].Count(), 100, 500);
        Assert.InRange(city.Find<JumperManager>().AllObjects.Count, 30, 150);
        Assert.InRange(city.Find<MineManager>().AllObjects.Count, 8, 40);
        Assert.Equal(4, world.Scenes.FindComponent<StaticTurretsOnLocation>()!.Turrets.Length);
        Assert.Equal(4, world.Scenes.FindComponent<SectorHelper<PseudoActivity>>()!.Elements.OfType<PodiumVehicleActivity>().Count());
        Assert.InRange(city.Find<FlockManager>().AllObjects.Count, 20, 200);
        Assert.Equal(3, city.Find<VoidZoneManager>().AllObjects.DistinctBy(zone => zone.VoidZoneName).Count());

        var lamp = kinds["Prop/Lamp"].MinBy(prop => Vector3.Distance(prop.Centre, city.Place))!;
        var foot = lamp.GetInstancePosition();
        bool IsLit()
            => world.Scenes.AllComponents<Lamp>().Exists(light => light.IsEnabled && (light.Transform.Position - foot).Flat().Length() < 1.7f);
        bool IsFree() => world.Navigation[NavigationKinds.People].Nearest(foot, 1) is { } way && (way - foot).Flat().Length() < 0.05f;
        world.Commands.Run(FormattableString.Invariant($"teleport {foot.X + 6} {foot.Z + 6}"));
        city.Run(3);
        Assert.True(IsLit() && !IsFree());
        using (world.Enter()) manager.Grab(lamp.ID, new(3, 2, 0));
        city.Run(1.5);
        Assert.True(!IsLit() && IsFree());
    }
}
