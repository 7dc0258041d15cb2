/*
 * Checks the street life of the full city: that planned scenes are set up clear of the traffic,
 * that supplies fall near important doors, and that two random encounters run their course. Each
 * test loads its own city and disposes of it at the end. Encounters are started by cheat commands,
 * and their effects show only after Run has let time pass, so each check follows a run or a
 * polling loop.
 */
using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Streets;

[NeedsCity]
public sealed class CityStreetTests
{
    [Fact]
    public void Every_street_scene_finds_its_ground_and_gangs_fight_each_other()
    {
        using var city = Yard.City(60);
        // A lookup gives an empty group for an unknown name, so a scene that found no ground shows
        // as a count of 0 and not as an exception. The timeline name is in both compared pairs
        // only to appear in the failure message.
        var scenes = city.Find<PseudoActivityManager>().AllObjects.OfType<TimelinePseudoActivity>().ToLookup(scene => scene.Object.Name);
        foreach (var plan in StreetScenePlan.Read(city.World.Content, new(StreetScenePlan.File)).Where(plan => plan.Timeline != ""))
            Assert.Equal((plan.Timeline, plan.Count + plan.Near.Length), (plan.Timeline, scenes[plan.Timeline].Count()));
        var lanes = new LaneIndex(city.World.Scenes.FindComponent<RoadNetwork>()!.CarMap);
        Assert.All(scenes.SelectMany(group => group).Select(scene => scene.Object), scene
            => Assert.False(lanes.IsBeside(new(scene.Transform.Position.X, scene.Transform.Position.Z), 3),
                $"{scene.Name} holds up the traffic at {scene.Transform.Position}."));
        var drops = city.World.Scenes.FindComponent<SupplyDropPoints>()!.Points;
        // Those beyond the sea walls are left to the gulls.
        var places = city.World.Scenes.FindComponent<MapPlacesHelper>()!.Places;
        // Measures from each of these doors to its nearest drop, so one drop can serve several
        // doors.
        foreach (var door in places.Where(place => place.PlaceType is PlaceType.Police or PlaceType.Hospital or PlaceType.Home))
            Assert.True(drops.Min(drop => Vector3.Distance(drop, door.PlacePoint.Position)) < 260,
                $"Nothing falls near {door.Name}, only {drops.Min(drop => Vector3.Distance(drop, door.PlacePoint.Position)):0} m off.");

        // Two gangs have enough to do with each other to leave an onlooker alone.
        var encounters = city.Find<RandomEncountersManager>();
        city.Cheat("teleport -88 -440 180");
        city.Run(2);
        city.Cheat("encounter SkirmishEncounter");
        city.Run(5);
        Assert.Equal(["SkirmishEncounter"], encounters.Running);
        // Polls once a second and stops early when the fight is over. After 90 s the loop just
        // ends, and the assertion below turns an unfinished fight into a failure.
        for (int second = 0; second < 90 && encounters.Running.Length > 0; second++) city.Run(1);
        Assert.Empty(encounters.Running);
        Assert.Equal(100, city.Player.GetPlayerHP());
    }

    [Fact]
    public void A_loot_carrier_comes_with_the_crowd_is_on_the_map_when_near_and_ends_with_his_fall()
    {
        using var city = Yard.City(60);
        var (encounters, crowd, map) = (city.Find<RandomEncountersManager>(), city.Find<PedestrianManager>(), city.Find<MapManager>());
        // Recognises a carrier by the prefix of his NPC name among the walkers held at the moment,
        // and gives null when there is none.
        PedestrianContainer? FindCarrier() => crowd.Held.ToArray().FirstOrDefault(walker => walker.Status.NPCInfo.GetName().StartsWith("NPC/Lootable/"));
        bool IsOnMap() => map.Chart.Marks.Any(mark => mark.Type == MapIconType.LootNPC);
        city.Cheat("encounter NPCEncounter");
        // Another street, another crowd.
        foreach (string place in (string[])["-88 -440 180", "90 -520 180", "-88 -440 180"])
        {
            // Waits up to 20 s at each stop, but not at all if a carrier is already held.
            city.Cheat("teleport " + place);
            for (int second = 0; second < 20 && FindCarrier() == null; second++) city.Run(1);
        }
        // Searches afresh after the last stop, as the walkers held there may differ from those
        // seen before.
        var carrier = FindCarrier()!;
        Assert.NotNull(carrier);

        var beside = carrier.GetInstancePosition();
        // Stands 1.5 m from him, then waits half a second for the map to take up his mark.
        city.Put(beside.X, beside.Y, beside.Z + 1.5f);
        city.Run(0.5);
        Assert.True(IsOnMap());

        int id = carrier.GetInstanceID();
        // The carrier is the owner of the hit and the player the other party. The ID also dials
        // his own hit receiver, so the damage reaches him without a weapon or aiming.
        city.In(() => city.Find<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = city.Player.GetPlayerID(), Damage = 1000,
            DamageType = DamageType.Blunt }));
        city.Run(1);
        // Comparing both flags as a pair demands that the encounter has ended and the mark has
        // gone, and a failure shows which of them did not.
        Assert.Equal((false, false), (encounters.Running.Contains("NPCEncounter"), IsOnMap()));
    }
}
