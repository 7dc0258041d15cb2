using System.Numerics;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Roads;

/// <summary>Tells roads in tunnels and on viaducts from those on the ground, between which nobody gets on foot.</summary>
/// <param name="groundAt">The height of the bare ground at a point, as if nothing were dug there. Without it all roads lie on the ground.</param>
/// <param name="floorAt">The same with the floors of docks and pits, which lie under the open sky. Without it there are none.</param>
public sealed class RoadLevels(Func<Vector2, float>? groundAt = null, Func<Vector2, float>? floorAt = null)
{
    /// <summary>Metres below or above the open ground from which on a road has left it.</summary>
    private const float Storey = 4;

    /// <summary>Whether a place lies in a tunnel, or in anything else below the open ground.</summary>
    public bool IsBelowGround(Vector3 place) => groundAt != null && groundAt(place.To2D()) > place.Y + Storey;

    /// <summary>
    /// Whether a way to a place can end on a road: not on one in the tunnel below it, nor on the viaduct above. A street also serves what lies below it, such as
    /// a cellar.
    /// </summary>
    /// <param name="road">Where the road is nearest to the place.</param>
    /// <param name="place">Where somebody wants to go, or comes from.</param>
    public bool Serves(Vector3 road, Vector3 place)
    {
        if (IsBelowGround(road)) return IsBelowGround(place);
        return groundAt == null || place.Y > road.Y - Storey || groundAt(road.To2D()) > road.Y - Storey;
    }

    /// <summary>Whether somebody at a place can walk to a road beside him: he also gets from no tunnel to the street above it.</summary>
    public bool IsWithinReach(Vector3 road, Vector3 place) => Serves(road, place) && (place.Y > road.Y - Storey || !HasRoof(place));

    private bool HasRoof(Vector3 place) => (floorAt ?? groundAt) is { } heightAt && heightAt(place.To2D()) > place.Y + Storey;
}
