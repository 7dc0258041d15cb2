using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>A vehicle that the hero follows. The traffic keeps out of the lanes that it takes: others only cross them, or come towards it.</summary>
/// <param name="Leader">The vehicle.</param>
/// <param name="Route">Its whole way.</param>
public readonly record struct Convoy(VehicleContainer Leader, IReadOnlyList<Vector3> Route)
{
    /// <summary>Metres from the middle of a lane within which somebody is in it, and the cosine between the ways of two who drive the same way.</summary>
    private const float InLane = 2, SameWay = 0.5f;

    /// <summary>Whether whoever is at a place and drives on from there is in those lanes.</summary>
    public bool Takes(Vector3 place, Vector3 forward)
    {
        for (int i = 1; i < Route.Count; i++)
            if (Vector3.Dot((Route[i] - Route[i - 1]).Unit(), forward) > SameWay && VelmorUtils.DistancePointLine(place, Route[i - 1], Route[i]) < InLane) return true;
        return false;
    }
}
