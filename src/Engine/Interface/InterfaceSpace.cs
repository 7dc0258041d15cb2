using System.Numerics;
using Halyard.Engine.Input;

namespace Halyard.Engine.Interface;

/// <summary>
/// The interface of a world. It processes input at the start of each frame and lays everything out at the end. It runs on unscaled time, so menus
/// work in a pause.
/// </summary>
public sealed class InterfaceSpace
{
    public const float ReferenceWidth = 1920, ReferenceHeight = 1080;

    private readonly World world;
    private readonly List<Canvas> canvases = [];
    private readonly List<Control> controls = [];
    private readonly List<Control> moving = [];
    private readonly PointerDesk desk;
    private readonly MenuKeys keys;
    private readonly Action<InterfaceKey> steer;
    private readonly HashSet<string> cutTexts = [];
    private Device device;

    internal InterfaceSpace(World world)
    {
        this.world = world;
        desk = new(this);
        keys = new(world);
        steer = Steer;
        Focus = new(this);
    }

    /// <summary>All canvases in drawing order, lowest first.</summary>
    public IReadOnlyList<Canvas> Canvases => canvases;

    public Focus Focus { get; }

    /// <summary>Text measurement, set by the painter; tests use the plain one.</summary>
    public ITextMeasure Letters { get; set; } = new PlainTextMeasure();

    /// <summary>Language of all texts as a short code such as "en". Scripts that share letters draw them differently.</summary>
    public string Language { get; private set; } = "en";

    /// <summary>Whether the language is written from right to left, so that whole screens are mirrored.</summary>
    public bool ReadsRightToLeft { get; private set; }

    /// <summary>Texts that were cut because they did not fit. A translation is done when this stays empty on every screen.</summary>
    public IReadOnlyCollection<string> CutTexts => cutTexts;

    /// <summary>Size of the window in pixels.</summary>
    public Vector2 Pixels { get; private set; } = new(ReferenceWidth, ReferenceHeight);

    /// <summary>Size of the window in reference pixels.</summary>
    public Vector2 Size => Pixels / Scale;

    public float Scale => Math.Min(Pixels.X / ReferenceWidth, Pixels.Y / ReferenceHeight);

    internal IReadOnlyList<Control> Controls => controls;

    /// <summary>Sets the window's size and lays everything out at once, since the picture of this frame is still to be painted.</summary>
    public void Resize(int width, int height)
    {
        var pixels = new Vector2(Math.Max(1, width), Math.Max(1, height));
        if (pixels == Pixels) return;
        Pixels = pixels;
        DisturbAll();
        foreach (var canvas in canvases) canvas.Arrange();
    }

    public void SetLanguage(string language, bool readsRightToLeft)
    {
        (Language, ReadsRightToLeft) = (language, readsRightToLeft);
        cutTexts.Clear();
        DisturbAll();
    }

    /// <summary>Marks all canvases for layout and painting.</summary>
    public void DisturbAll()
    {
        foreach (var canvas in canvases) canvas.Disturb();
    }

    /// <summary>Whether a menu command was pressed in this frame; repeats of a held key don't count.</summary>
    public bool WasPressed(InterfaceKey key) => keys.WasPressed(key);

    /// <summary>When the press began that is answered in this frame, in unscaled seconds: a click comes only as the button is let go.</summary>
    public double PressedAt => desk.Clicked?.PressedAt ?? world.Clock.UnscaledNow;

    /// <summary>When the mouse button was last held in play, in unscaled seconds, also while the interface is open already.</summary>
    public double HeldInPlayAt => desk.HeldInPlayAt;

    /// <summary>Takes the press that is answered in this frame for one more of those in play, which it has followed too closely to mean anything else.</summary>
    public void LeaveToPlay() => desk.LeaveToPlay();

    /// <summary>Releases every pointer without a click.</summary>
    public void LetGo() => desk.Cancel();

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

    /// <summary>The window pixel at the middle of a rectangle, for scripts that click on it.</summary>
    public Vector2 PixelOf(Rectangle area) => ToPixel(area.Middle, area.Canvas);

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

    /// <summary>Processes the input since the last frame.</summary>
    internal void Listen()
    {
        var input = world.Input;
        if (device != input.LastDevice)
        {
            // Hints name the keys of the device in use.
            device = input.LastDevice;
            DisturbAll();
        }
        desk.Read(input, world.Clock.UnscaledNow);
        bool isTyping = Focus.Current is TextInput;
        keys.Read(Focus.IsWanted, isTyping, steer);
        if (isTyping && input.Typed.Length > 0) Focus.Current?.Type(input.Typed);
    }

    /// <summary>Advances animations and lays everything out.</summary>
    public void Arrange()
    {
        Focus.Settle();
        world.Input.IsPointerFree = Focus.IsWanted;
        world.Input.IsTyping = Focus.Current is TextInput;
        for (int i = moving.Count - 1; i >= 0; i--)
            if (moving[i].Fly(world.Clock.UnscaledDelta)) moving.RemoveAt(i);
        ArrangeDisturbed();
    }

    /// <summary>Only lays out what has changed, for a picture in the middle of a frame.</summary>
    public void ArrangeDisturbed()
    {
        for (int i = 0; i < canvases.Count; i++) canvases[i].ArrangeIfDisturbed();
    }

    public void ReportCut(string text) => cutTexts.Add(text);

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

    private void Steer(InterfaceKey key)
    {
        bool isPress = WasPressed(key);
        // On a mirrored canvas "right" still means the player's right.
        if (Focus.Current?.Object.FindUpwards<Canvas>() is { IsMirrored: true })
            key = key switch { InterfaceKey.Left => InterfaceKey.Right, InterfaceKey.Right => InterfaceKey.Left, _ => key };
        Focus.GiveToKeys();
        var before = Focus.Current;
        bool isArrow = key <= InterfaceKey.Right;
        if (before?.Answer(key) != true && isArrow) Focus.Move(key, wraps: isPress);
        if (isArrow && Focus.Current != before) Focus.TellSteered();
    }
}
