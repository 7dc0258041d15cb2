using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Computes the flatter of the two arcs on which a throw reaches a point, and draws it with a ring where it meets something.</summary>
public sealed class ThrowTrajectoryLineRendererController : Component, IInitable
{
    private const int LineRenderPointsCount = 128, RingPointsCount = 25;

    /// <summary>Radius and width of the ring in metres from a distance on; closer up it shrinks, down to a share.</summary>
    private const float RingRadius = 0.9f, RingWidth = 0.28f, FullRingDistance = 8, SmallestRing = 0.15f;

    private const float Glow = 1.7f;

    private readonly Vector3[] linePoints = new Vector3[LineRenderPointsCount];
    private readonly Vector3[] ringPoints = new Vector3[RingPointsCount];
    private bool isPlayed;

    public static Template Template { get; } = new("ThrowTrajectory", root =>
    {
        // Strong enough for sunlit cobbles.
        var orange = new Vector4(1, 0.16f, 0, 1);
        root.Add(new ThrowTrajectoryLineRendererController
        {
            // It is seen almost end-on, so it grows toward its far end.
            LineRenderer = root.Add(new LineRenderer { Width = 0.06f, EndWidth = 4, Colour = orange with { W = 0.8f }, EndColour = orange, Glow = Glow }),
            Ring = root.AddChild("Ring").Add(new LineRenderer { Colour = orange, Glow = Glow }),
        });
    });

    public required LineRenderer LineRenderer { get; init; }
    public required LineRenderer Ring { get; init; }

    public void Init() { }

    public void DeInit() => Stop();

    public void Play() => isPlayed = true;

    public bool IsPlayed() => isPlayed;

    public void Stop()
    {
        isPlayed = false;
        Hide();
    }

    /// <summary>
    /// Draws the arc and answers the launch velocity: zero while stopped, and where there is no arc. Out of reach it is that of the farthest throw.
    /// </summary>
    /// <param name="muzzle">Where the throw begins.</param>
    /// <param name="target">What it shall reach.</param>
    /// <param name="normal">Of the surface there, on which the ring lies. Without a surface there is no ring.</param>
    /// <param name="speed">Of the throw.</param>
    public Vector3 UpdateTrajectory(Vector3 muzzle, Vector3 target, Vector3? normal, float speed)
    {
        if (!isPlayed) return Vector3.Zero;
        var way = (target - muzzle).Flat();
        float g = MathF.Abs(World.Physics.Gravity.Y), v2 = speed * speed, x = way.Length(), height = target.Y - muzzle.Y;
        if (x < 0.01f)
        {
            Hide();
            return Vector3.Zero;
        }
        // With the slope s of the launch, the arc is y(u) = s u - g (1 + s²) u² / (2 v²). Setting y(x) to the height gives a quadratic in s.
        float discriminant = v2 * v2 - g * (2 * height * v2 + g * x * x);
        float slope = discriminant < 0 ? 1 : (v2 - MathF.Sqrt(discriminant)) / (g * x);
        if (discriminant < 0) (x, normal) = (v2 / g, null);
        float curvature = -g * (1 + slope * slope) / (2 * v2);
        var ahead = way.Unit();
        for (int i = 0; i < linePoints.Length; i++)
        {
            float u = x * i / (linePoints.Length - 1);
            linePoints[i] = muzzle + ahead * u + Vector3.UnitY * (slope * u + curvature * u * u);
        }
        LineRenderer.SetPoints(linePoints);
        if (normal is { } up) DrawRing(up, x);
        else Ring.SetPoints([]);
        return (ahead + Vector3.UnitY * slope).Unit() * speed;
    }

    private void DrawRing(Vector3 normal, float distance)
    {
        float size = Math.Clamp(distance / FullRingDistance, SmallestRing, 1);
        Ring.Width = RingWidth * size;
        var radius = Vector3.UnitZ * (RingRadius * size);
        var surface = Rotations.Between(Vector3.UnitY, normal);
        for (int i = 0; i < ringPoints.Length; i++)
            ringPoints[i] = linePoints[^1] + Vector3.Transform(radius, surface * Rotations.Yaw(360f * i / (ringPoints.Length - 1)));
        Ring.SetPoints(ringPoints);
    }

    private void Hide()
    {
        LineRenderer.SetPoints([]);
        Ring.SetPoints([]);
    }
}
