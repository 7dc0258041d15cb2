/*
 * Gives a district manager two points, one of towers and one of fields, and draws 200 cars or
 * pedestrians at a place. Single draws differ, so the checks compare shares of the 200 with wide
 * limits.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Tests.Mission.Location;

public sealed class DistrictTests
{
    [Fact]
    public void Every_quarter_has_its_people_and_cars()
    {
        using var test = new TestWorld();
        var districts = new DistrictManager();
        test.Begin(scene =>
        {
            scene.AddObject("Content").Add<DatabaseManager>();
            scene.AddObject("Sectors").Add(new SectorManager { Config = new(new(new(-1350), new(1350))) });
            scene.AddObject("Districts").Add(districts);
        }, new() { IsTestContext = true });
        Vector3 office = new(10, 0, 10), farm = new(-900, 0, 600);
        // Without district points there is nothing to draw from, so even the office, which gets
        // its district in the next line, has to be refused.
        Assert.False(districts.TryGetCarForPosition(office, out _));
        districts.Take(new() { DistrictPoints = [new(new("District/towers"), office), new(new("District/field"), farm)] });

        Assert.True(Cars(farm).Count(car => car == "CarForSpawn/Offroad") > 150);
        Assert.DoesNotContain("CarForSpawn/Offroad", Cars(office).Take(20));
        // X 2000 lies beyond the 1350 metres that the sectors reach from the middle.
        Assert.False(districts.TryGetCarForPosition(new(2000, 0, 0), out _));

        var busker = new Key<NPCInfo>("NPC/UrbanMan3");
        Assert.True(People(office).Count(name => name == busker.Name) < 60);
        // The chance is set to 0 for one value of the flag and to 10 for the other; only then must
        // the busker rise from under 60 to over 150 of 200.
        districts.ChangeNPCSpawnChanceByName(false, busker, 0);
        districts.ChangeNPCSpawnChanceByName(true, busker, 10);
        Assert.True(People(office).Count(name => name == busker.Name) > 150);

        List<string> Cars(Vector3 place) => [.. Enumerable.Range(0, 200).Select(_ => districts.TryGetCarForPosition(place, out var car) ? car.Name : "")];
        List<string> People(Vector3 place)
            => [.. Enumerable.Range(0, 200).Select(_ => districts.TryGetPedestrianForPosition(place, out var name) ? name.Name : "")];
    }
}
