using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>A focusable control of the interface. How it looks is up to the visuals beside it.</summary>
public abstract class Control : Component, IPointerTarget
{
    private const double PressedFor = 0.06;

    /// <summary>Length of the focus animation in seconds.</summary>
    private const float UnfurlTime = 0.12f;

    private bool isHeld;
    private double pressedUntil;
    private Rectangle? area;

    /// <summary>Raised when the control gains or loses the focus.</summary>
    public event Action<Control>? FocusChanged;

    /// <summary>The control's label in the player's language. Scripts find controls by it.</summary>
    public string Caption
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsAlive) Area.Changed();
        }
    } = "";

    public bool IsInteractable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Repaint();
        }
    } = true;

    /// <summary>Whether arrow keys that come from outside its list arrive here, and not at the nearest entry: for the one that is chosen.</summary>
    public bool IsEntry { get; set; }

    /// <summary>Whether the control is enabled, and so are all groups above it.</summary>
    public bool IsUsable => IsInteractable && IsGroupAwake();

    public bool IsFocused => World.Interface.Focus.Current == this;

    public ControlState State => !IsUsable ? ControlState.Disabled
        : isHeld || pressedUntil > Clock.UnscaledNow ? ControlState.Pressed
        : IsFocused ? ControlState.Focused : ControlState.Rest;

    /// <summary>Progress of the focus animation, 0 to 1.</summary>
    public float Unfurled { get; private set; }

    public Rectangle Area => area ??= Object.Get<Rectangle>();

    public virtual PointerUse Uses => PointerUse.Press;

    /// <summary>Moves the focus here.</summary>
    public void TakeFocus() => World.Interface.Focus.Set(this);

    /// <summary>Handles a key while the control has the focus. True if it was used.</summary>
    public virtual bool Answer(InterfaceKey key) => false;

    /// <summary>Handles typed text while the control has the focus.</summary>
    public virtual void Type(string text) { }

    public virtual void Pressed(Pointer pointer) => Hold(true);

    public virtual void Released(Pointer pointer) => Hold(false);

    public virtual void Clicked(Pointer pointer) { }

    public virtual void Dragged(Pointer pointer) { }

    /// <summary>Repaints the visuals that show the control's state.</summary>
    public void Repaint()
    {
        if (IsAlive) Object.FindUpwards<Canvas>()?.Repaint();
    }

    /// <summary>Briefly shows that a key reached the control.</summary>
    protected void Flash()
    {
        pressedUntil = Clock.UnscaledNow + PressedFor;
        World.Interface.SetMoving(this);
        Repaint();
    }

    protected override void OnEnable() => World.Interface.Add(this);

    protected override void OnDisable()
    {
        isHeld = false;
        Unfurled = 0;
        World.Interface.Remove(this);
    }

    internal void TellFocus()
    {
        World.Interface.SetMoving(this);
        Repaint();
        FocusChanged?.Invoke(this);
    }

    /// <summary>Advances the focus animation. True when everything is at rest.</summary>
    internal bool Fly(float delta)
    {
        float target = IsFocused ? 1 : 0;
        Unfurled = Math.Clamp(Unfurled + (target * 2 - 1) * delta / UnfurlTime, 0, 1);
        Repaint();
        return Unfurled == target && pressedUntil <= Clock.UnscaledNow;
    }

    private void Hold(bool held)
    {
        isHeld = held;
        Repaint();
    }

    private bool IsGroupAwake()
    {
        for (var thing = Object; thing != null; thing = thing.Parent)
            if (thing.Find<Group>() is { IsInteractable: false }) return false;
        return true;
    }
}
