using System.Numerics;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>The ambient sound around a position where no box applies.</summary>
public readonly record struct PointSound([SelectiveString("SoundTypes")] string SoundString, float X, float Y, float Z)
{
    public Vector3 Position => new(X, Y, Z);
}
