/*
 * Sends a boxer up each way of the city that starts on dry land, with the player waiting at the
 * top, and expects him to get near enough to strike. Ways are tried one after another in the same
 * city, and failures are collected so that one run reports them all.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.People;

public sealed class CityWayTests(ITestOutputHelper output)
{
    [Fact]
    [NeedsCity]
    public void A_pursuer_climbs_the_stairs_of_the_city()
    {
        using var city = Yard.City(framesPerSecond: 25);
        var (people, registry) = (city.Find<INPCManager>(), city.Find<NPCRegistry>());
        city.World.Commands.Run("freeze health on");
        var failed = new List<string>();
        foreach (var way in city.World.Scenes.FindComponent<WayUp>()!.Object.Root.AllBelow<WayUp>())
        {
            var (foot, top) = (way.Points[0], way.Points[^1]);
            // Landing steps are for swimmers; a pursuer would drown at their foot.
            if (city.Find<IWaterManager>().IsInWater(foot + Vector3.UnitY * 0.5f)) continue;
            // He visits the foot first and stays at the top, so the sectors are updated around the
            // place the pursuer has to reach.
            city.Put(foot.X, foot.Y + 0.3f, foot.Z);
            city.Put(top.X, top.Y + 0.3f, top.Z);
            city.Find<ISectorManager>().UpdateActiveSectorsNow();
            city.Run(1);
            // Some come from the far side of the house or from outside the walls, and must find the stairs first.
            var beyond = top + (top - foot).Flat().Unit() * 20;
            // For these the start moves to walkable ground near a point 20 metres past the top, at
            // the height of the foot. If none is found within 12 metres, the foot serves.
            if (way.Object.Parent!.Name is "Riggers' Hall" or "Long Street" or "The Brig")
                foot = city.World.Navigation[NavigationKinds.People].Nearest(beyond.WithY(foot.Y), 12) ?? foot;
            NPCContainer boxer;
            using (city.World.Enter())
                boxer = registry.Find(people.SpawnSmartNPC("NPC/Boxer1", NPCBehaviourType.ChaseAndAttackPlayer, foot + Vector3.UnitY * 0.1f,
                    Quaternion.Identity))!;
            boxer.RemovableInactiveSector = false;
            // Time grows with the climb: a rise of 10 metres allows 60 seconds.
            double start = city.World.Clock.Now, allowed = 30 + (top.Y - foot.Y) * 3;
            while (boxer.CurrentState != NPCState.None && Ring.StateOf(boxer) != "Strike" && city.World.Clock.Now < start + allowed) city.Frame();
            output.WriteLine($"{way.Object.Parent!.Name}: {top.Y - foot.Y:0} m in {city.World.Clock.Now - start:0} s");
            // The loop also ends when the boxer is gone or time is up, so only the state tells
            // whether he arrived.
            if (boxer.CurrentState == NPCState.None || Ring.StateOf(boxer) != "Strike")
                failed.Add($"{way.Object.Parent!.Name}: from {foot:F1} to {top:F1}, stuck at {boxer.GetInstancePosition():F1}");
            // Removed before the next way, or he would join that chase.
            using (city.World.Enter()) people.ForcedRemoveObjectByID(boxer.Id);
        }

        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }
}
