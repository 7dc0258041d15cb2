using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>A skid mark on the road, which fades after a while.</summary>
public sealed class TireMark : StripRenderer
{
    public const float TireFadeTime = 10, FadeSeconds = 1;

    private const int MostEdges = 64;

    /// <summary>Distance between two edges, and above the ground, in metres.</summary>
    private const float Gap = 0.4f, TireMarkHeight = 0.02f;

    private const float LeastDarkness = 0.4f, MostDarkness = 0.75f;

    private float opacity;

    /// <summary>The time at which it is gone; endless while it still grows.</summary>
    public double EndTime { get; private set; }

    public bool IsFull => Count >= MostEdges;

    public TireMark() => Resize(MostEdges);

    public void Begin()
    {
        Resize(0);
        (EndTime, opacity, IsEnabled) = (double.PositiveInfinity, 1, true);
    }

    /// <summary>Starts a new mark where another one ends.</summary>
    public TireMark Continue(TireMark before)
    {
        Resize(2).Fill(before.Points[^1]);
        return this;
    }

    /// <summary>Lengthens it: the last edge follows the tyre until it is far enough from the one before.</summary>
    public void Extend(Vector3 place, Vector3 normal, float width, float skid)
    {
        var edge = new StripPoint(place + normal * TireMarkHeight, width,
            new(0.012f, 0.012f, 0.014f, Numbers.Lerp(LeastDarkness, MostDarkness, skid)), normal);
        if (Count == 0) Resize(1)[0] = edge with { Colour = edge.Colour with { W = 0 } };
        bool isNew = Count == 1 || Vector3.Distance(Points[^1].Position, Points[^2].Position) > Gap;
        Resize(isNew ? Count + 1 : Count)[^1] = edge;
    }

    public void End(bool fadesOut = true)
    {
        EndTime = Clock.Now;
        if (fadesOut && Count > 0) Resize(Count)[^1].Colour *= new Vector4(1, 1, 1, 0);
    }

    protected override void OnFrame()
    {
        float left = 1 - (float)(Clock.Now - EndTime - TireFadeTime) / FadeSeconds;
        if (left >= opacity) return;
        IsEnabled = left > 0;
        if (!IsEnabled) return;
        foreach (ref var edge in Resize(Count)) edge.Colour *= new Vector4(1, 1, 1, left / opacity);
        opacity = left;
    }
}
