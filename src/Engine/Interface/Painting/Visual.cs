using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Something drawn on the rectangle of its object. Children are drawn above it.</summary>
public abstract class Visual : Component
{
    /// <summary>Draws within 0, 0 and the size. Called only when something on the canvas has changed.</summary>
    public abstract void Paint(IPaper paper, Vector2 size);

    /// <summary>Marks the canvas for repainting.</summary>
    public void Repaint()
    {
        if (IsAlive) Object.FindUpwards<Canvas>()?.Repaint();
    }

    /// <summary>Draws one line of text. Where it is too wide it shrinks and then is cut.</summary>
    /// <returns>How wide it came out.</returns>
    protected float Write(IPaper paper, string text, TextStyle style, Vector2 at, Colour colour, TextAlign align = TextAlign.Start,
        float room = float.MaxValue, float hem = 0)
    {
        if (text.Length == 0) return 0;
        if (room < float.MaxValue) Fit(ref text, ref style, room);
        paper.Text(text, style, at, colour, align, hem);
        return World.Interface.Letters.Width(text, style);
    }

    /// <summary>Shrinks and then cuts a line to a width, and records texts that were cut.</summary>
    protected void Fit(ref string text, ref TextStyle style, float room)
    {
        string whole = text;
        if (LineFitter.Fit(ref text, ref style, room, World.Interface.Letters)) World.Interface.ReportCut(whole);
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    protected override void OnEnable() => Repaint();

    protected override void OnDisable() => Repaint();
}
