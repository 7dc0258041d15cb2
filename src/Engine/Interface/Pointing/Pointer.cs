using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>The mouse or one finger. There is one record for each as long as it is there, and it is kept up to date.</summary>
public sealed class Pointer(int id)
{
    public const int Mouse = 0;

    /// <summary>Reference pixels that a pressed pointer may tremble before it counts as dragged.</summary>
    public const float Threshold = 10;

    /// <summary>0 is the mouse, fingers count from 1.</summary>
    public int Id { get; } = id;

    /// <summary>On the canvas that was pressed or pointed at, in its own space.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Where it was pressed.</summary>
    public Vector2 Start { get; internal set; }

    /// <summary>Since the last news of it.</summary>
    public Vector2 Moved { get; internal set; }

    /// <summary>The same as <see cref="Position"/>, but in pixels of the window, from its upper left corner.</summary>
    public Vector2 Pixel { get; internal set; }

    public bool IsDown { get; internal set; }
    public bool IsDragging { get; internal set; }

    /// <summary>Whoever is pressed may set it to be dragged from the first pixel on.</summary>
    public bool SkipsThreshold { get; set; }

    internal IPointerTarget? PressedTarget { get; set; }
    internal IPointerTarget? DraggedTarget { get; set; }
    internal Rectangle? PressedOn { get; set; }
    internal Canvas? Canvas { get; set; }
}
