using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Player;

/// <summary>A position to stand at, with a direction.</summary>
public readonly record struct Standpoint(Vector3 Position, Quaternion Rotation)
{
    public static Standpoint Of(Transform point) => new(point.Position, point.Rotation);
}
