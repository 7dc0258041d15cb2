using System.Numerics;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>The ambient sound inside a box of the map.</summary>
public readonly record struct BoundSound([SelectiveString("SoundTypes")] string SoundString,
    float MinX, float MinY, float MinZ, float MaxX, float MaxY, float MaxZ)
{
    /// <summary>Whether a place lies inside. The faces of the box lie outside.</summary>
    public bool Contains(Vector3 point)
        => point.X > MinX && point.Y > MinY && point.Z > MinZ && point.X < MaxX && point.Y < MaxY && point.Z < MaxZ;
}
