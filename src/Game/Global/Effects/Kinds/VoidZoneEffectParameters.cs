/*
 * Carries a hazard zone's name, centre and outline to the effect that draws it. The two Set
 * overloads choose the shape, and each writes just the fields of its own shape.
 */
using System.Numerics;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>The shape of a hazard zone: a circle, or a box that may be rotated.</summary>
public sealed class VoidZoneEffectParameters(string type = VisualEffectType.None) : SimplePointVFXParameters(type)
{
    /// <summary>
    /// Tells which fields hold: after a box with Size 4, Set(position, 2) leaves that Size in place
    /// beside Radius 2.
    /// </summary>
    public VoidZonePlacementType PlacementType { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public float Radius { get; private set; }
    public Vector3 Size { get; private set; }

    public void Set(Vector3 position, Quaternion rotation, Vector3 size)
    {
        Set(position);
        (PlacementType, Rotation, Size) = (VoidZonePlacementType.Box, rotation, size);
    }

    public void Set(Vector3 position, float radius)
    {
        Set(position);
        (PlacementType, Radius) = (VoidZonePlacementType.Round, radius);
    }
}
