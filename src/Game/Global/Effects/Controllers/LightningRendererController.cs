/*
 * Draws a lightning bolt as a line whose points are made anew several times within 0.3 seconds.
 * Emit stores the ends and resets the timer and the counter; LateUpdateProcess counts down and
 * calls GenerateLightningBolt when the next shape is due. The bolt is built by halving: each
 * middle point is pushed sideways from its piece of the line, by less at each finer step.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Draws a jagged bolt and changes its shape a few times before it vanishes.</summary>
public sealed class LightningRendererController : BaseVFXRendererController
{
    private const float ShotDuration = 0.3f, OneLightingDuration = ShotDuration / NumberOfLightningsInShot;
    private const int NumberOfLightningsInShot = 4, MostGenerations = 8;

    private Vector3[] points = [];
    private SimpleLightningVFXParameters? lightningParams;
    private float timer;
    private int lightningsToShootLeft;

    public required LineRenderer LineRenderer { get; init; }

    /// <summary>Largest offset of the middle from the straight line, as a fraction of its length.</summary>
    public float ChaosFactor { get; init; } = 0.15f;

    /// <summary>Number of subdivisions.</summary>
    public int Generations { get; init; } = 5;

    private RandomSource Random => field ??= World.RandomFor("Lightning");

    public override void Emit(VFXParameters parameters)
    {
        lightningParams = WrongVFXParametersException.Expect<SimpleLightningVFXParameters>(parameters, this);
        (timer, lightningsToShootLeft) = (ShotDuration, NumberOfLightningsInShot);
        // Clears the shape left from an earlier use, so that it doesn't show before the first
        // update draws a new one.
        LineRenderer.SetPoints([]);
        LineRenderer.IsEnabled = true;
    }

    public override void LateUpdateProcess()
    {
        if (timer <= 0) return;
        timer -= Clock.Delta;
        if (timer <= 0) LineRenderer.IsEnabled = false;
        // Each shape has 0.075 seconds. With 4 left the limit is 0.3, so the first update with
        // time passed draws; the next limits are 0.225, 0.15 and 0.075. At most one shape is made
        // per call, even after a long frame.
        if (lightningParams == null || timer >= OneLightingDuration * lightningsToShootLeft) return;
        GenerateLightningBolt(lightningParams.Start, lightningParams.End);
        lightningsToShootLeft--;
        if (lightningsToShootLeft == 0) LineRenderer.IsEnabled = false;
    }

    private void GenerateLightningBolt(Vector3 start, Vector3 end)
    {
        if (Generations is < 0 or > MostGenerations)
        {
            LineRenderer.SetPoints([]);
            return;
        }
        // Five generations give 32 pieces and 33 points; the limit of 8 gives 256 pieces. The
        // array is kept while that number stays the same.
        int pieces = 1 << Generations;
        if (points.Length != pieces + 1) points = new Vector3[pieces + 1];
        (points[0], points[pieces]) = (start, end);
        float offset = Vector3.Distance(start, end) * ChaosFactor;
        // With 32 pieces the first round sets point 16, the next 8 and 24 with half the offset,
        // until neighbours are reached. The two ends never move, and zero generations leave a
        // straight line.
        for (int length = pieces; length > 1; length /= 2, offset /= 2)
            for (int i = 0; i < pieces; i += length)
                points[i + length / 2] = (points[i] + points[i + length]) / 2 + RandomVector(points[i], points[i + length], offset);
        LineRenderer.SetPoints(points);
    }

    /// <summary>A random vector perpendicular to the line between two points.</summary>
    private Vector3 RandomVector(Vector3 start, Vector3 end, float offsetAmount)
    {
        var along = (end - start).Unit();
        // The added 0.1 keeps a bend from vanishing when the random number is 0.
        float distance = (Random.Next() + 0.1f) * offsetAmount;
        return Vector3.Transform(GetPerpendicularVector(along), Rotations.About(along, Random.Next() * 360)) * distance;
    }

    private static Vector3 GetPerpendicularVector(Vector3 way)
    {
        // Equal points have no direction, so any axis will do. Below, the component divided by is
        // never zero, and the result's dot product with the way is: (0.6, 0.8, 0) gives (1, -0.75,
        // 1) before normalizing.
        if (way == Vector3.Zero) return Vector3.UnitX;
        var (x, y, z) = (MathF.Abs(way.X), MathF.Abs(way.Y), MathF.Abs(way.Z));
        if (x >= y && y >= z) return Vector3.Normalize(new(-(way.Y + way.Z) / way.X, 1, 1));
        return Vector3.Normalize(y >= z ? new(1, -(way.X + way.Z) / way.Y, 1) : new(1, 1, -(way.X + way.Y) / way.Z));
    }
}
