using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>
/// Positions of reflection probes in streets, squares, halls and tunnels. They are best placed in the middle, some three metres above the ground, one
/// every 30 to 50 metres. Far from all of them the camera's own position serves.
/// </summary>
public sealed class Surroundings : Component
{
    public required Vector3[] Places { get; init; }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
