using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>The mouse or one finger. The same object is updated for as long as the pointer exists.</summary>
public sealed class Pointer(int id)
{
    public const int Mouse = 0;

    /// <summary>Distance in reference pixels from which a pressed pointer counts as dragged.</summary>
    public const float Threshold = 10;

    /// <summary>0 is the mouse, fingers count from 1.</summary>
    public int Id { get; } = id;

    /// <summary>Position in the canvas space of what was pressed or pointed at.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Position at the press.</summary>
    public Vector2 Start { get; internal set; }

    /// <summary>Movement since the last event.</summary>
    public Vector2 Moved { get; internal set; }

    /// <summary>The same as <see cref="Position"/>, but in pixels of the window, from its upper left corner.</summary>
    public Vector2 Pixel { get; internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>When it was last pressed, in unscaled seconds.</summary>
    internal double PressedAt { get; set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Set by the pressed target to get drags from the first pixel on.</summary>
    public bool SkipsThreshold { get; set; }

    internal IPointerTarget? PressedTarget { get; set; }
    internal IPointerTarget? DraggedTarget { get; set; }
    internal Rectangle? PressedOn { get; set; }
    internal Canvas? Canvas { get; set; }
}
