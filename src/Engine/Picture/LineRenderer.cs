using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>A line through given world positions: ropes, lightning, tracers, the arc of a throw.</summary>
public sealed class LineRenderer : StripRenderer
{
    public float Width { get; set; } = 0.1f;

    /// <summary>Width at the last point as a fraction of the first one's.</summary>
    public float EndWidth { get; set; } = 1;

    public Vector4 Colour { get; set; } = Vector4.One;
    public Vector4? EndColour { get; set; }

    /// <summary>Sets the points with the present width and colours.</summary>
    public void SetPoints(ReadOnlySpan<Vector3> places)
    {
        var points = Resize(places.Length);
        for (int i = 0; i < places.Length; i++)
        {
            float along = places.Length > 1 ? i / (places.Length - 1f) : 0;
            points[i] = new(places[i], Width * (1 + (EndWidth - 1) * along), Vector4.Lerp(Colour, EndColour ?? Colour, along));
        }
    }
}
