using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>A scrollable view, moved by dragging, by the wheel and by the focus.</summary>
public sealed class ScrollView : Component, IPointerTarget
{
    private const float WheelStep = 120, SlowDown = 0.25f, GlideTime = 0.12f;

    private float offset, glideVelocity;

    /// <summary>Inertia after a drag, in pixels a second.</summary>
    private float velocity;

    private float? target;
    private bool isDragging;
    private Rectangle? area;

    /// <summary>The scrolled content: a child anchored to the upper edge, or to the start of a row.</summary>
    public required Rectangle Content { get; init; }

    public bool IsRow { get; init; }
    public bool HasInertia { get; set; } = true;

    /// <summary>Margin shown beyond a part that the focus scrolls to; 0 keeps whole rows at the edges.</summary>
    public float RevealMargin { get; init; } = 24;

    public Rectangle Area => area ??= Object.Get<Rectangle>();

    /// <summary>Scroll position from the beginning of the content, in reference pixels.</summary>
    public float Offset
    {
        get => offset;
        set
        {
            (target, velocity) = (null, 0);
            Move(value);
        }
    }

    /// <summary>The position that a scroll animation is heading for, or the present one.</summary>
    public float Target => target ?? offset;

    public float MostOffset => Math.Max(0, IsRow ? Content.Width - Area.Width : Content.Height - Area.Height);

    public PointerUse Uses => MostOffset > 0 ? PointerUse.Drag | PointerUse.Wheel : PointerUse.None;

    /// <summary>Scrolls smoothly until a part of the content is visible.</summary>
    public void Reveal(Rectangle part)
    {
        // The window itself may hold the focus.
        if (part == Area) return;
        float margin = RevealMargin;
        // Where it will lie once its animation has ended.
        var middle = Content.FromCanvas(part.Middle) - part.Shift;
        float start = IsRow ? middle.X - part.Width / 2 : Content.Height - middle.Y - part.Height / 2;
        float end = start + (IsRow ? part.Width : part.Height);
        float window = IsRow ? Area.Width : Area.Height;
        float now = Target;
        float wanted = Math.Clamp(Math.Clamp(now, end + margin - window, Math.Max(start - margin, end + margin - window)), 0, MostOffset);
        if (MathF.Abs(wanted - now) > 0.5f) GlideTo(wanted);
    }

    public void GlideTo(float wanted)
    {
        target = Math.Clamp(wanted, 0, MostOffset);
        velocity = 0;
    }

    public void DragStarted(Pointer pointer)
    {
        isDragging = true;
        target = null;
    }

    public void Dragged(Pointer pointer)
    {
        float by = IsRow ? -pointer.Moved.X : pointer.Moved.Y;
        Move(offset + by);
        float delta = Math.Max(Clock.UnscaledDelta, 0.001f);
        velocity = HasInertia ? float.Lerp(velocity, by / delta, 0.4f) : 0;
    }

    public void DragEnded(Pointer pointer) => isDragging = false;

    public void Scrolled(Vector2 notches) => GlideTo(Target - (notches.Y + notches.X) * WheelStep);

    protected override void OnFrame()
    {
        float delta = Clock.UnscaledDelta;
        if (target is { } wanted)
        {
            Move(Numbers.SmoothDamp(offset, wanted, ref glideVelocity, GlideTime, delta));
            if (MathF.Abs(offset - wanted) < 0.5f) Offset = wanted;
        }
        else if (!isDragging && velocity != 0)
        {
            float before = offset;
            Move(offset + velocity * delta);
            velocity *= MathF.Exp(-delta / SlowDown);
            if (MathF.Abs(velocity) < 5 || offset == before) velocity = 0;
        }
        // The content may have become shorter.
        else if (offset > MostOffset) Move(offset);
    }

    private void Move(float to)
    {
        to = Math.Clamp(to, 0, MostOffset);
        if (to == offset) return;
        offset = to;
        Content.Shift = IsRow ? new(-offset, 0) : new(0, offset);
    }
}
