using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Location.Sectors;

/// <summary>
/// The ground that is alive round a moving target: an ellipse of constant area, with the target in its rear focus, and a circle round the
/// target. At rest the ellipse is a circle too.
/// </summary>
internal readonly struct ActiveShape
{
    private readonly Vector3 ahead;
    private readonly Vector3 aside;
    private readonly float half;
    private readonly float halfAcross;
    private readonly float toMiddle;
    private readonly float circle;

    public ActiveShape(Vector3 target, Vector3 velocity, float area, float constantRadius, float fullSpeed)
    {
        Target = target;
        circle = constantRadius;
        ahead = velocity == Vector3.Zero ? Vector3.UnitZ : velocity.Unit();
        aside = new(ahead.Z, 0, -ahead.X);
        float stretch = MathF.Pow(Math.Clamp(velocity.Length() / fullSpeed, 0, 1), 3);
        half = MathF.Sqrt(area) * (stretch / 5 + 1 / MathF.Sqrt(MathF.PI));
        halfAcross = area / MathF.PI / half;
        toMiddle = MathF.Sqrt(MathF.Abs(half * half - halfAcross * halfAcross));
    }

    public Vector3 Target { get; }

    public float Reach => MathF.Max(half, circle);

    /// <summary>Whether a sector is active, and its weight, which grows with the distance from the focus ahead.</summary>
    public bool Contains(Vector3 point, out float weight)
    {
        var way = point - Target;
        float along = Vector3.Dot(way, ahead), across = Vector3.Dot(way, aside), beyond = along - 2 * toMiddle;
        weight = MathF.Sqrt(beyond * beyond + way.Y * way.Y + across * across) / half;
        float fromMiddle = (along - toMiddle) / half, outwards = across / halfAcross;
        return fromMiddle * fromMiddle + outwards * outwards < 1 || along * along + across * across < circle * circle;
    }
}
