using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>
/// Places from which streets, squares, halls and tunnels are looked at, so that what stands there mirrors them and takes their light.
/// Best in the middle, some three metres above the ground, one every 30 to 50 metres. Far from all of them the eye's own place serves.
/// </summary>
public sealed class Surroundings : Component
{
    public required Vector3[] Places { get; init; }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
