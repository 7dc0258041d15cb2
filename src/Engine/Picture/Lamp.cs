using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>A point light, or a spotlight where <see cref="ConeDegrees"/> is set.</summary>
public sealed class Lamp : Component
{
    /// <summary>Colour and intensity: the brightness of a white surface one metre away.</summary>
    public Vector3 Colour { get; set; } = new(80, 56, 32);

    public float Reach { get; set; } = 24;

    /// <summary>Full angle of the spotlight's cone; 0 makes a point light.</summary>
    public float ConeDegrees { get; set; }

    /// <summary>Whether the light follows the city's lamps: street lamps, shop windows and head lights.</summary>
    public bool IsStreetLamp { get; set; }

    /// <summary>Whether the light casts shadows and glows in the haze, if it is among the nearest.</summary>
    public bool CastsShadow { get; set; }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
