using Halyard.Engine.Maths;

namespace Halyard.Engine.Interface;

/// <summary>A slider between two values, dragged along a line or stepped with left and right.</summary>
public sealed class Slider : Control
{
    private float value, min, max = 1;

    /// <summary>Raised when the player changes the value, not when code does.</summary>
    public event Action<float>? Changed;

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = this.value;
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = this.value;
        }
    }

    /// <summary>Values are multiples of this; 0 allows any, and a key then changes it by a tenth of the largest.</summary>
    public float Step { get; init; }

    /// <summary>The line along which the value is dragged. Unset: the control's own rectangle.</summary>
    public Rectangle? Track { get; set; }

    public float Value
    {
        get => value;
        set
        {
            float clamped = Math.Clamp(value, min, Math.Max(min, max));
            if (clamped == this.value) return;
            this.value = clamped;
            Repaint();
        }
    }

    public float Share => Numbers.InverseLerp(min, max, value);

    public override PointerUse Uses => PointerUse.Press | PointerUse.Drag;

    /// <summary>Changes the value as the player does, with the event.</summary>
    public void Change(float to)
    {
        float before = value;
        Value = to;
        if (value != before) Changed?.Invoke(value);
    }

    public override bool Answer(InterfaceKey key)
    {
        if (key is not (InterfaceKey.Left or InterfaceKey.Right)) return false;
        float step = Step > 0 ? Step : max / 10;
        Change(Rounded(value + (key == InterfaceKey.Right ? step : -step)));
        return true;
    }

    public override void Pressed(Pointer pointer)
    {
        base.Pressed(pointer);
        pointer.SkipsThreshold = true;
        var track = Track ?? Area;
        if (IsUsable && track.FromCanvas(pointer.Position).X > -Pointer.Threshold * 2) Follow(pointer);
    }

    public override void Dragged(Pointer pointer)
    {
        if (IsUsable) Follow(pointer);
    }

    private void Follow(Pointer pointer)
    {
        var track = Track ?? Area;
        float share = Math.Clamp(track.FromCanvas(pointer.Position).X / Math.Max(1, track.Width), 0, 1);
        Change(Rounded(min + (max - min) * share));
    }

    private float Rounded(float to) => Step > 0 ? min + MathF.Round((to - min) / Step) * Step : to;
}
