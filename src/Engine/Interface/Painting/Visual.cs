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

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    protected override void OnEnable() => Repaint();

    protected override void OnDisable() => Repaint();
}
