using System.Numerics;

namespace Halyard.City.Blocks;

/// <summary>A flat face of a roof. Along is the direction of its eaves; a gable is an upright wall below the roof.</summary>
public readonly record struct RoofFace(Vector3[] Corners, Vector2 Along, bool IsGable)
{
    /// <summary>Whether the face is horizontal: the top of a roof whose slopes end before they meet.</summary>
    public bool IsLevel
    {
        get
        {
            foreach (var corner in Corners)
                if (Math.Abs(corner.Y - Corners[0].Y) > 0.05f) return false;
            return !IsGable;
        }
    }
}
