/*
 * Checks the finished city as a whole instead of a small yard. The first test counts what has been
 * placed, then fells one street lamp to see that its light goes out and that people can walk where
 * it stood. The second treats placed things as circles with a radius per kind and reports those of
 * different kinds that overlap. Both only read the placement, apart from the one lamp.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Quest;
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
        // A lookup gives an empty sequence for a name it lacks, so a missing kind shows up below
        // as a count of 0 and not as an exception.
        var spawners = world.Scenes.FindComponent<PickupSpawnerHelper>()!.PickupSpawners.ToLookup(spawner => spawner.PickupName);
        var kinds = manager.All.ToLookup(prop => prop.Info.GetName());
        // Only quests bring anchors, what Juniper moves, a pot of soup and the Mayor's vase, and supply chests stand in the Drydock.
        string[] ofEvents = ["Prop/AnchorBlock", "Prop/MovingBox", "Prop/MayorsVase", "Prop/FloatingSoup", "Prop/SupplyChest"];
        // Goes through the known kinds and not the placed ones, so a kind that was never placed is
        // caught too.
        Assert.All(city.Find<IDatabaseManager>().GetAllInfoByType<PDOInfo>().Where(kind => !ofEvents.Contains(kind.GetName())),
            kind => Assert.True(kinds[kind.GetName()].Count() >= 8, $"{kind} is rare."));
        Assert.All(["Hook", "Biceps", "Rope"], collection => Assert.Equal(20, spawners["Pickup/Collection/" + collection].Count()));
        Assert.InRange(spawners["Pickup/Currency/Money"].Count(), 100, 500);
        Assert.InRange(city.Find<JumperManager>().AllObjects.Count, 30, 150);
        Assert.InRange(city.Find<MineManager>().AllObjects.Count, 8, 40);
        // People walk up to the fence round the Hole.
        Assert.DoesNotContain(city.Find<MineManager>().AllObjects, mine => Vector3.Distance(mine.Transform.Position.Flat(), new(25, 0, 800)) is > 58 and < 80);
        Assert.Equal(4, world.Scenes.FindComponent<StaticTurretsOnLocation>()!.Turrets.Length);
        Assert.Equal(4, world.Scenes.FindComponent<SectorHelper<PseudoActivity>>()!.Elements.OfType<PodiumVehicleActivity>().Count());
        // A flock is located by the middle of the box in which it takes fright, not by where its
        // animals are.
        var flocks = city.Find<FlockManager>().AllObjects.ToLookup(flock => flock.FlockPrototype, flock => flock.ScareBound.Centre);
        Assert.InRange(flocks[FlockPrototype.Bird].Count(), 20, 200);
        Assert.InRange(flocks[FlockPrototype.Fish].Count(), 300, 1400);
        // In Fish Dock, before the beach and below the quays.
        Assert.All([new Vector3(59, 0, -540), new(-400, 0, -880), new(143, 0, -300)],
            swimmer => Assert.Contains(flocks[FlockPrototype.Fish], shoal => Vector3.Distance(shoal, swimmer) < 45));
        // Counts distinct names, so ten zones of one kind would still make one.
        Assert.Equal(3, city.Find<VoidZoneManager>().AllObjects.DistinctBy(zone => zone.VoidZoneName).Count());

        var lamp = kinds["Prop/Lamp"].MinBy(prop => Vector3.Distance(prop.Centre, city.Place))!;
        // Taken before the lamp is felled. Both checks below ask about this spot, so they don't
        // depend on where the lamp ends up.
        var foot = lamp.GetInstancePosition();
        bool IsLit()
            => world.Scenes.AllComponents<Lamp>().Exists(light => light.IsEnabled && (light.Transform.Position - foot).Flat().Length() < 1.7f);
        // The nearest walkable point within 1 m must lie within 5 cm of the foot, which means the
        // foot itself is walkable. If none is found, the pattern fails and the spot counts as
        // taken.
        bool IsFree() => world.Navigation[NavigationKinds.People].Nearest(foot, 1) is { } way && (way - foot).Flat().Length() < 0.05f;
        // The invariant format keeps a decimal point in the numbers; under a culture with decimal
        // commas the command would read differently.
        world.Commands.Run(FormattableString.Invariant($"teleport {foot.X + 6} {foot.Z + 6}"));
        city.Run(3);
        // Without this check the later one could pass on a lamp that had been dark or passable
        // from the start.
        Assert.True(IsLit() && !IsFree());
        using (world.Enter()) manager.Grab(lamp.ID, new(3, 2, 0));
        // Ways are found anew a while after things have been knocked over.
        city.Run(3);
        Assert.True(!IsLit() && IsFree());
    }

    /// <summary>Scenes, finds, people and quests are placed by rules of their own.</summary>
    [Fact]
    public void Nothing_stands_on_anything_else()
    {
        using var city = Yard.City(30);
        var (world, book, places) = (city.World, city.Find<IGlobalQuestManager>().Book, city.Find<IQuestPlaces>());
        // Several plans may share a timeline, hence a lookup, from which the first plan's room is
        // taken. Podium scenes are looked up under the empty name and others under their object's
        // name; one without a plan makes First throw.
        var rooms = StreetScenePlan.Read(world.Content, new("")).ToLookup(plan => plan.Timeline, plan => plan.Room);
        (string Kind, string Name, Vector3 At, float Room)[] all =
        [
            .. world.Scenes.FindComponent<SectorHelper<PseudoActivity>>()!.Elements
                .Select(scene => ("scene", scene.Object.Name, scene.Transform.Position, rooms[scene is PodiumVehicleActivity ? "" : scene.Object.Name].First())),
            .. city.Find<JumperManager>().AllObjects.Select(pad => ("pad", "", pad.Transform.Position, 1.2f)),
            .. city.Find<MineManager>().AllObjects.Select(mine => ("mine", "", mine.Transform.Position, 0.7f)),
            .. city.Find<VoidZoneManager>().AllObjects.Select(zone => ("zone", zone.VoidZoneName, zone.Transform.Position, 2.6f)),
            .. world.Scenes.FindComponent<StaticTurretsOnLocation>()!.Turrets.Select(turret => ("turret", "", turret.Item2.Position, 1f)),
            .. world.Scenes.FindComponent<StandingPlaces>()!.Places.Select(place => ("person", place.Doings.FirstOrDefault().Name, place.Point, 0.4f)),
            .. book.Actors.Where(actor => actor.GameMode == GameModeType.GlobalGame && actor.Point != null)
                .Select(actor => ("quest", actor.Name, places.Locate(actor.Point!).Position, 0.5f)),
            .. book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame).SelectMany(line => line.QuestList).Where(quest => quest.StartPoint != null)
                .Select(quest => ("quest", quest.QuestId, places.Locate(quest.StartPoint!).Position, 0.6f)),
        ];
        // Skipping up to the first one's index compares each pair once. Things of the same kind
        // are left out, and the distance includes height. A pad (1.2) and a mine (0.7) must be at
        // least 1.9 m apart; exactly 1.9 passes.
        string[] faults = [.. from first in all.Index()
                     from second in all.Skip(first.Index + 1)
                     let one = first.Item
                     where one.Kind != second.Kind && Vector3.Distance(one.At, second.At) < one.Room + second.Room
                     select $"{one.Kind} {one.Name} and {second.Kind} {second.Name} at {one.At:0.0} and {second.At:0.0}"];
        // Joins the faults into the message, so that one run lists all overlaps and not just the
        // first.
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }
}
