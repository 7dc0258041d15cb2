/*
 * Builds a small walkable world for crowd and police tests on top of a `Ring`, which owns the
 * `Yard` and is disposed with the square. The constructor freezes health and refreshes the active
 * sectors at once, so a test starts from settled sectors. Pavements come from `Lay`, which passes
 * its map on to `Take`; people are then placed by `Put`, and crimes reported through `Commit`.
 */
using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Crowd;

/// <summary>A bare floor with pavements on it, on which people are put by hand or come by themselves.</summary>
internal sealed class Square : IDisposable
{
    public Square(params Component[] neighbours)
    {
        Ring = new(60, 190, neighbours);
        (Crowd, Police) = (Yard.Find<PedestrianManager>(), Yard.Find<PoliceManager>());
        Ring.Cheat("freeze health on");
        Ring.Do(Yard.Find<ISectorManager>().UpdateActiveSectorsNow);
    }

    public Ring Ring { get; }
    public Yard Yard => Ring.Yard;
    public PedestrianManager Crowd { get; }
    public PoliceManager Police { get; }
    public (int Points, int Stars) Wanted => (Police.CurrentCriminalPoints(), Police.CurrentCriminalStars());

    /// <summary>Lays straight pavements from west to east, with a point every 10 m.</summary>
    public RoadMap Lay(bool spawns, params float[] rows)
    {
        const int Length = 17;
        // Points are numbered row after row, so links need the row's offset: in the second row, i
        // = 0 is index 17 and links only to 18, while i = 16 is index 33 and links only to 32.
        // Rows are never joined to each other. With 17 points, x runs from -80 to 80.
        var map = new RoadMap(rows.SelectMany((z, row) => Enumerable.Range(0, Length).Select(i => new RoadPoint
        {
            Point = Ring.At(i * 10 - 80, 0, z),
            Spawner = spawns,
            LinkedPointIndexes = [.. new[] { i - 1, i + 1 }.Where(next => next is >= 0 and < Length).Select(next => row * Length + next)],
        })));
        Take(map);
        return map;
    }

    public void Take(RoadMap map)
    {
        Ring.Do(() =>
        {
            // Roads and the single district are handed over before the spawner restarts, and the
            // short run afterwards lets the world step once they are in place.
            Yard.Find<RoadManager>().Take(new() { CarMap = new([]), PedestrianMap = map });
            Yard.Find<DistrictManager>().Take(new() { DistrictPoints = [new(new("District/stays"), Vector3.Zero)] });
            Yard.Find<PedestrianSpawner>().Restart();
        });
        Ring.Run(0.1);
    }

    /// <summary>He stands, or walks to a point.</summary>
    public PedestrianContainer Put(string kind, float x, float z, float yaw = 180, RoadPoint? goal = null)
    {
        // The world stays entered until the method returns, which covers setting the goal as well.
        using var _ = Yard.World.Enter();
        var person = Crowd.AddNewPedestrian(Ring.People.CreateStatus(kind), Ring.At(x, 0, z), Rotations.Yaw(yaw));
        person.Controller.NextRoadPoint = goal;
        return person;
    }

    public void Commit(Criminal crime, int victim = -1) => Ring.Do(() => Police.PlayerCreateCriminal(crime, victim, Yard.Place));

    public void Dispose() => Ring.Dispose();
}
