using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>A ribbon that its object leaves behind and that fades with age.</summary>
public sealed class TrailRenderer : StripRenderer
{
    private readonly List<(Vector3 Position, double Time)> path = [];

    public float Seconds { get; set; } = 1;
    public float Width { get; set; } = 0.2f;

    /// <summary>Width of the oldest point as a fraction of the newest one's.</summary>
    public float EndWidth { get; set; }

    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Distance between two points in metres.</summary>
    public float Spacing { get; set; } = 0.15f;

    /// <summary>False lets the trail fade without adding to it.</summary>
    public bool IsDrawing { get; set; } = true;

    /// <summary>Removes all points, for an object that teleports.</summary>
    public void Clear()
    {
        path.Clear();
        Resize(0);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }

    protected override void OnLateFrame()
    {
        double now = Clock.Now;
        int gone = 0;
        while (gone < path.Count && now - path[gone].Time > Seconds) gone++;
        path.RemoveRange(0, gone);

        var place = Transform.ShownPosition;
        if (IsDrawing && (path.Count == 0 || Vector3.DistanceSquared(path[^1].Position, place) > Spacing * Spacing)) path.Add((place, now));

        // The newest point is always the object itself, so the band never lags behind it.
        int kept = path.Count, count = IsDrawing && kept > 0 ? kept + 1 : kept;
        var points = Resize(count);
        for (int i = 0; i < count; i++)
        {
            var (position, time) = i < kept ? path[i] : (place, now);
            float age = Math.Clamp((float)(now - time) / Seconds, 0, 1);
            points[i] = new(position, Width * (1 + (EndWidth - 1) * age), Colour with { W = Colour.W * (1 - age) });
        }
    }
}
