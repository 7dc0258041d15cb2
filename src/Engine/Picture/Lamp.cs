using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>A light in the world: all around, or a cone ahead where <see cref="ConeDegrees"/> is set.</summary>
public sealed class Lamp : Component
{
    /// <summary>Brightness of a white surface one metre away, red, green and blue.</summary>
    public Vector3 Colour { get; set; } = new(80, 56, 32);

    public float Reach { get; set; } = 24;

    /// <summary>Angle from one side of the cone to the other; 0 shines all around.</summary>
    public float ConeDegrees { get; set; }

    /// <summary>Street lamps, shop windows and head lights burn only when the city's lamps are on.</summary>
    public bool IsStreetLamp { get; set; }

    /// <summary>The nearest of these throw shadows and glow in the haze.</summary>
    public bool CastsShadow { get; set; }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
