using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Something to see on the rectangle of its object. Children are painted above it.</summary>
public abstract class Visual : Component
{
    /// <summary>Paints within 0, 0 and the size. Called only when something on the canvas has changed.</summary>
    public abstract void Paint(IPaper paper, Vector2 size);

    /// <summary>Has the canvas painted again.</summary>
    public void Repaint()
    {
        if (IsAlive) Object.FindUpwards<Canvas>()?.Repaint();
    }

    /// <summary>Paints one line, which shrinks and at last loses its end where it is wider than its room.</summary>
    /// <returns>How wide it came out.</returns>
    protected float Write(IPaper paper, string text, TextStyle style, Vector2 at, Colour colour, TextAlign align = TextAlign.Start,
        float room = float.MaxValue, float hem = 0)
    {
        if (text.Length == 0) return 0;
        if (room < float.MaxValue) Fit(ref text, ref style, room);
        paper.Text(text, style, at, colour, align, hem);
        return World.Interface.Letters.Width(text, style);
    }

    /// <summary>Makes a line fit its room, and remembers texts that lose their end.</summary>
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
