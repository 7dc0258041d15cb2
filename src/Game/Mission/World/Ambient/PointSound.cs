using System.Numerics;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.World.Ambient;

/// <summary>What is heard around a place where no box says otherwise.</summary>
public readonly record struct PointSound([SelectiveString("SoundTypes")] string SoundString, float X, float Y, float Z)
{
    public Vector3 Position => new(X, Y, Z);
}
