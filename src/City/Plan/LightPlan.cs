using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>
/// The light of a thing, so many metres above its foot and ahead of it. Power is the brightness of a white surface one metre away. A cone, in
/// degrees, points down and throws shadows; without one it shines all around.
/// </summary>
public sealed record LightPlan(float Height, Colour Colour, float Power, float Reach, float Ahead = 0, float Cone = 0)
{
    public Vector3 Place => new(0, Height, Ahead);
}
