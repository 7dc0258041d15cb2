using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Player;

/// <summary>A place to stand at, and where to look from there.</summary>
public readonly record struct Standpoint(Vector3 Position, Quaternion Rotation)
{
    public static Standpoint Of(Transform point) => new(point.Position, point.Rotation);
}
