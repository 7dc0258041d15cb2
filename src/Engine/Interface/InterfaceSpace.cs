using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>
/// The interface of a world. The program, a script or a test tells it what the player does; the news is dealt with at the
/// beginning of the next frame, in order. It runs on unscaled time, so menus live on in a pause.
/// </summary>
public sealed class InterfaceSpace
{
    public const float ReferenceWidth = 1920, ReferenceHeight = 1080;

    private const double RepeatDelay = 0.4, RepeatEvery = 0.09;

    private readonly World world;
    private readonly List<Canvas> canvases = [];
    private readonly List<Control> controls = [];
    private readonly List<Control> moving = [];
    private readonly PointerDesk desk;
    private readonly Queue<InterfaceEvent> news = new();
    private InterfaceKey? heldKey;
    private double nextRepeat;
    private int pressedKeys;
    private int heldKeys;
    private HintDevice device;

    internal InterfaceSpace(World world)
    {
        this.world = world;
        desk = new(this);
        Focus = new(this);
    }

    /// <summary>The player changed to another kind of device.</summary>
    public event Action? DeviceChanged;

    /// <summary>Lowest first: in the order in which they are painted.</summary>
    public IReadOnlyList<Canvas> Canvases => canvases;

    public IReadOnlyList<Pointer> Pointers => desk.Pointers;

    public Focus Focus { get; }

    /// <summary>Set by whoever paints; tests make do with the plain one.</summary>
    public ITextMeasure Letters { get; set; } = new PlainTextMeasure();

    /// <summary>Size of the window in pixels.</summary>
    public Vector2 Pixels { get; private set; } = new(ReferenceWidth, ReferenceHeight);

    /// <summary>Size of the window in reference pixels.</summary>
    public Vector2 Size => Pixels / Scale;

    public float Scale => Math.Min(Pixels.X / ReferenceWidth, Pixels.Y / ReferenceHeight);

    public HintDevice Device
    {
        get => device;
        set
        {
            if (device == value) return;
            device = value;
            foreach (var canvas in canvases) canvas.Disturb();
            DeviceChanged?.Invoke();
        }
    }

    internal IReadOnlyList<Control> Controls => controls;

    public void Resize(int width, int height)
    {
        var pixels = new Vector2(Math.Max(1, width), Math.Max(1, height));
        if (pixels == Pixels) return;
        Pixels = pixels;
        foreach (var canvas in canvases) canvas.Disturb();
    }

    public void PointerMoved(int id, float x, float y) => news.Enqueue(new(InterfaceEventKind.Move, id, new(x, y)));

    public void PointerPressed(int id, float x, float y) => news.Enqueue(new(InterfaceEventKind.Press, id, new(x, y)));

    public void PointerReleased(int id, float x, float y) => news.Enqueue(new(InterfaceEventKind.Release, id, new(x, y)));

    public void Scrolled(float x, float y) => news.Enqueue(new(InterfaceEventKind.Wheel, At: new(x, y)));

    public void Press(InterfaceKey key) => news.Enqueue(new(InterfaceEventKind.KeyDown, Key: key));

    public void Release(InterfaceKey key) => news.Enqueue(new(InterfaceEventKind.KeyUp, Key: key));

    public void Type(string text) => news.Enqueue(new(InterfaceEventKind.Text, Text: text));

    /// <summary>Lets go of all pointers and keys, as when the window loses the player's attention.</summary>
    public void LetGo() => news.Enqueue(new(InterfaceEventKind.Cancel));

    /// <summary>True in the frame in which the key went down; repeats of a held key don't count.</summary>
    public bool WasPressed(InterfaceKey key) => (pressedKeys & 1 << (int)key) != 0;

    /// <summary>The usable control with that caption or object name, for scripts and tests.</summary>
    public Control? Find(string captionOrName)
    {
        for (int i = controls.Count - 1; i >= 0; i--)
        {
            var control = controls[i];
            if (!Focus.CanHold(control)) continue;
            if (control.Caption.Equals(captionOrName, StringComparison.CurrentCultureIgnoreCase) || control.Object.Name == captionOrName) return control;
        }
        return null;
    }

    /// <summary>Points at the middle of a thing and clicks, as a person would.</summary>
    public void Click(Rectangle area)
    {
        var at = ToPixel(area.Middle, area.Canvas);
        PointerMoved(Pointer.Mouse, at.X, at.Y);
        PointerPressed(Pointer.Mouse, at.X, at.Y);
        PointerReleased(Pointer.Mouse, at.X, at.Y);
    }

    public Vector2 FromPixel(Vector2 pixel, Canvas? canvas)
    {
        var size = Size;
        var point = new Vector2(pixel.X / Scale, size.Y - pixel.Y / Scale);
        return canvas is { IsMirrored: true } ? point with { X = size.X - point.X } : point;
    }

    public Vector2 ToPixel(Vector2 point, Canvas? canvas)
    {
        var size = Size;
        if (canvas is { IsMirrored: true }) point.X = size.X - point.X;
        return new(point.X * Scale, (size.Y - point.Y) * Scale);
    }

    /// <summary>Deals with what the player did since the last frame.</summary>
    internal void Listen()
    {
        pressedKeys = 0;
        while (news.TryDequeue(out var what)) HearGuarded(what);
        if (heldKey is not { } held || world.Clock.UnscaledNow < nextRepeat) return;
        nextRepeat = world.Clock.UnscaledNow + RepeatEvery;
        Steer(held);
    }

    /// <summary>Moves what is in motion and gives everything its place.</summary>
    internal void Arrange()
    {
        Focus.Settle();
        for (int i = moving.Count - 1; i >= 0; i--)
            if (moving[i].Fly(world.Clock.UnscaledDelta)) moving.RemoveAt(i);
        for (int i = 0; i < canvases.Count; i++) canvases[i].ArrangeIfDisturbed();
    }

    internal void Sort() => canvases.Sort((a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Id.CompareTo(b.Id));

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        Sort();
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal void Add(Control control) => controls.Add(control);

    internal void Remove(Control control)
    {
        controls.Remove(control);
        moving.Remove(control);
        if (Focus.Current == control) Focus.Set(null);
    }

    internal void SetMoving(Control control)
    {
        if (!moving.Contains(control)) moving.Add(control);
    }

    internal (Canvas? Canvas, Rectangle? Area) Hit(Vector2 pixel)
    {
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (canvas.HitTest(FromPixel(pixel, canvas)) is { } area) return (canvas, area);
        }
        return (null, null);
    }

    private void HearGuarded(InterfaceEvent what) => world.Guard(() => Hear(what), "The interface failed to answer the player.");

    private void Hear(InterfaceEvent what)
    {
        switch (what.Kind)
        {
            case InterfaceEventKind.Move: desk.Move(what.Pointer, what.At); break;
            case InterfaceEventKind.Press: desk.Press(what.Pointer, what.At); break;
            case InterfaceEventKind.Release: desk.Release(what.Pointer, what.At); break;
            case InterfaceEventKind.Wheel: ScrollAtMouse(what.At); break;
            case InterfaceEventKind.KeyDown: KeyDown(what.Key); break;
            case InterfaceEventKind.KeyUp: KeyUp(what.Key); break;
            case InterfaceEventKind.Text: Focus.Current?.Type(what.Text); break;
            case InterfaceEventKind.Cancel:
                desk.Cancel();
                heldKey = null;
                heldKeys = 0;
                break;
        }
    }

    private void ScrollAtMouse(Vector2 notches)
    {
        foreach (var pointer in desk.Pointers)
        {
            if (pointer.Id != Pointer.Mouse) continue;
            desk.Scroll(pointer.Pixel, notches);
            return;
        }
    }

    private void KeyDown(InterfaceKey key)
    {
        if ((heldKeys & 1 << (int)key) != 0) return;
        heldKeys |= 1 << (int)key;
        pressedKeys |= 1 << (int)key;
        if (key is InterfaceKey.Up or InterfaceKey.Down or InterfaceKey.Left or InterfaceKey.Right or InterfaceKey.Erase)
        {
            heldKey = key;
            nextRepeat = world.Clock.UnscaledNow + RepeatDelay;
        }
        Steer(key);
    }

    private void KeyUp(InterfaceKey key)
    {
        heldKeys &= ~(1 << (int)key);
        if (heldKey == key) heldKey = null;
    }

    private void Steer(InterfaceKey key)
    {
        // On a mirrored canvas "right" still means the player's right.
        if (Focus.Current?.Object.FindUpwards<Canvas>() is { IsMirrored: true })
            key = key switch { InterfaceKey.Left => InterfaceKey.Right, InterfaceKey.Right => InterfaceKey.Left, _ => key };
        if (Focus.Current is { } control && control.Answer(key)) return;
        if (key <= InterfaceKey.Right) Focus.Move(key);
    }
}
