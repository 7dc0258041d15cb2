using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Crowd;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>
/// Finds the places where people meet and wait: on the forecourts of public buildings, on the platforms of the metro, and here and there in courts, on
/// squares and lawns.
/// </summary>
internal sealed class CityGatherings
{
    /// <summary>Distances in metres from a building at which people stand, from one group to the next, and the room of a group.</summary>
    private const float NearWalls = 1.8f, BeforeWalls = 5, OffWalls = 9, Apart = 4.5f, Room = 1.3f;

    /// <summary>Least breadth of such a building, the farthest footway that leads past, and the room that is left to those who walk there.</summary>
    private const float LeastBreadth = 10, FarthestWay = 25, FromWay = 1.7f;

    /// <summary>Half the distance between two who talk.</summary>
    private const float Half = 0.55f;

    /// <summary>Metres from the edge of a metro line to where people wait on its platforms.</summary>
    private const float PlatformMiddle = 1.5f;

    /// <summary>Metres between two places on open ground, and by how much they are off a regular grid.</summary>
    private const float OpenApart = 9, OpenOff = 2.5f;

    private static readonly Key<PedestrianAnimationSetInfo>[] Talking = [new("Stand/Talk"), new("Stand/Wait")],
        Waiting = [new("Stand/Wait"), new("Stand/Paper")];

    private readonly CityContent city;
    private readonly OpenGround ground;
    private readonly LaneIndex footways;
    private readonly List<StandingPlace> places = [];

    private CityGatherings(CityContent city, WalkableCity walkable)
    {
        (this.city, ground, footways) = (city, new(city, walkable), new(city.People));
        var closed = city.Plan.Guarded.Select(guarded => Area.Of(ClosedGround.Of(city.Plan, guarded))).ToArray();
        foreach (var site in city.Plan.Sites)
            if (site is { Hazard: null, Pit: null } && MathF.Min(site.Width, site.Depth) >= LeastBreadth
                && PlacedSite.At(site) is { IsOpenGround: false } placed && !Array.Exists(closed, area => area.Contains(site.At))) FillForecourt(placed.Area);
        foreach (var place in city.Plan.Places) FillPlatforms(place);
        FillOpenGround([.. closed, .. city.Landmarks.Select(landmark => PlacedSite.At(landmark.Plan)).OfType<PlacedSite>().Select(site => site.Area)]);
    }

    public static StandingPlace[] Find(CityContent city) => [.. new CityGatherings(city, city.Walkable).places];

    private void FillForecourt(Area building)
    {
        foreach (float away in (ReadOnlySpan<float>)[NearWalls, BeforeWalls, OffWalls])
        {
            var round = building.Grow(away).Outline;
            var spots = Lines.Divide([.. round, round[0]], Apart);
            for (int i = 0; i < spots.Count - 1; i++)
            {
                var at = spots[i];
                if (footways.IsBeside(at, FromWay) || !footways.IsBeside(at, FarthestWay) || !ground.Has(at, Room)) continue;
                Gather(ground.At(at), Lines.Polar(i), isPair: i % 3 != 0);
            }
        }
    }

    private void FillPlatforms(PlacePlan place)
    {
        foreach (var deck in city.Decks)
        {
            if (deck.FindPlatforms(place) is not { } first) continue;
            for (int i = first + 1; i < first + RoadDeck.PlatformSpans; i++)
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var aside = deck.Aside[i] * side;
                    var at = deck.Line[i] + aside * (deck.HalfWidth + PlatformMiddle) + Vector3.UnitY * RoadDeck.PlatformHeight;
                    Gather(at, new(-aside.X, -aside.Z), isPair: (i + side) % 3 == 0);
                }
        }
    }

    private void FillOpenGround(Area[] taken)
    {
        int half = (int)(CityPlan.HalfSide / OpenApart);
        for (int x = -half; x < half; x++)
            for (int z = -half; z < half; z++)
            {
                int seed = x * 31 + z * 17;
                var at = new Vector2(x, z) * OpenApart + Lines.Polar(seed) * OpenOff;
                if (!footways.IsBeside(at, FarthestWay) || footways.IsBeside(at, FromWay) || !ground.Has(at, Room)) continue;
                if (!Array.Exists(taken, area => area.Contains(at))) Gather(ground.At(at), Lines.Polar(seed * 3), isPair: seed % 4 != 0, isOpen: true);
            }
    }

    /// <param name="at">The middle of the group.</param>
    /// <param name="ahead">Where somebody looks who waits alone. Two talk across it.</param>
    /// <param name="isPair">Whether there are two.</param>
    /// <param name="isOpen">Whether nothing is there for which they would come.</param>
    private void Gather(Vector3 at, Vector2 ahead, bool isPair, bool isOpen = false)
    {
        var (front, right) = (new Vector3(ahead.X, 0, ahead.Y), Lines.Right(ahead));
        var aside = new Vector3(right.X, 0, right.Y);
        if (!isPair)
        {
            places.Add(new(at, Rotations.Look(front), Waiting) { IsOnForecourt = true, IsSpare = isOpen });
            return;
        }
        places.Add(new(at + aside * Half, Rotations.Look(-aside), Talking) { IsOnForecourt = true, IsSpare = isOpen });
        places.Add(new(at - aside * Half, Rotations.Look(aside), Talking) { IsOnForecourt = true, IsSpare = isOpen });
    }
}
