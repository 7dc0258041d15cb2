using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>
/// The lamp of a thing, in metres above its foot and ahead of it. Power is the brightness of a white surface one metre away. With a cone, in degrees,
/// it is a spotlight that points down and casts shadows.
/// </summary>
public sealed record LightPlan(float Height, PaintColour Colour, float Power, float Reach, float Ahead = 0, float Cone = 0)
{
    public Vector3 Place => new(0, Height, Ahead);
}
