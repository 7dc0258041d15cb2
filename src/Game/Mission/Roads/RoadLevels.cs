using System.Numerics;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Roads;

/// <summary>Tells roads in tunnels and on viaducts from those on the ground, between which nobody gets on foot.</summary>
/// <param name="groundAt">The height of the bare ground at a point. Without it all roads lie on the ground.</param>
public sealed class RoadLevels(Func<Vector2, float>? groundAt = null)
{
    /// <summary>Metres below or above the open ground from which on a road has left it.</summary>
    private const float Storey = 4;

    /// <summary>Whether a place lies in a tunnel, or in anything else below the open ground.</summary>
    public bool IsBelowGround(Vector3 place) => groundAt != null && groundAt(place.To2D()) > place.Y + Storey;

    /// <summary>Whether a road can lead to a place: one in a tunnel not to the hill above it, and a viaduct not to the street below it.</summary>
    /// <param name="road">Where the road is nearest to the place.</param>
    /// <param name="place">Where somebody wants to go, or comes from.</param>
    public bool Serves(Vector3 road, Vector3 place)
    {
        if (IsBelowGround(road)) return IsBelowGround(place);
        return groundAt == null || place.Y > road.Y - Storey || groundAt(road.To2D()) > road.Y - Storey;
    }
}
