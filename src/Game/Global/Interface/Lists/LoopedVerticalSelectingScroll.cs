using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Lists;

/// <summary>A column of buttons that scrolls until one of them is in the middle. With enough entries it wraps around.</summary>
public sealed class LoopedVerticalSelectingScroll : Component, IPointerTarget
{
    /// <summary>Distance in reference pixels at which an entry counts as being in the middle.</summary>
    private const float AtRest = 0.05f;

    private readonly List<PushButton> buttons = [];
    private readonly Dictionary<PushButton, Action> clicks = [];
    private float place;
    private bool isDragging;

    /// <summary>Raised when another entry is selected.</summary>
    public event Action<int>? CurrentChanged;

    public bool Draggable { get; set; } = true;
    public bool Looped { get; init; }

    /// <summary>Least number of entries for the list to wrap around.</summary>
    public int LoopThreshold { get; init; } = 5;

    /// <summary>Speed of the scroll animation.</summary>
    public float SmoothSpeed { get; init; } = 3;

    public float Spacing { get; init; }
    public int CurrentItemIndex { get; private set; }
    public bool IsEndless => Looped && buttons.Count >= LoopThreshold;
    public PointerUse Uses => PointerUse.Wheel | (Draggable ? PointerUse.Drag : PointerUse.None);

    private float Step => buttons.Count == 0 ? 1 : buttons[0].Area.Size.Y + Spacing;

    /// <summary>Collects the active buttons among the children, in their order. A click on one scrolls it to the middle.</summary>
    public void UpdateItems()
    {
        ClearItems();
        foreach (var child in Object.Children)
            if (child.IsActive && child.Find<PushButton>() is { } button) buttons.Add(button);
        for (int i = 0; i < buttons.Count; i++)
        {
            int index = i;
            clicks[buttons[i]] = () => SetCurrentItem(index);
            buttons[i].Click += clicks[buttons[i]];
        }
        SetCurrentItem(Math.Min(CurrentItemIndex, Math.Max(0, buttons.Count - 1)));
        PlaceItems();
    }

    public void ClearItems()
    {
        foreach (var (button, click) in clicks) button.Click -= click;
        clicks.Clear();
        buttons.Clear();
    }

    public void SetCurrentItem(int index)
    {
        if (CurrentItemIndex == index) return;
        CurrentItemIndex = index;
        CurrentChanged?.Invoke(index);
    }

    /// <summary>Scrolls to the selected entry without an animation.</summary>
    public void Snap()
    {
        place = CurrentItemIndex;
        PlaceItems();
    }

    public void Scrolled(Vector2 notches)
    {
        int index = CurrentItemIndex - Math.Sign(notches.Y);
        if (buttons.Count > 0) SetCurrentItem(IsEndless ? Wrapped(index) : Math.Clamp(index, 0, buttons.Count - 1));
    }

    public void DragStarted(Pointer pointer) => isDragging = buttons.Count > 0;

    public void Dragged(Pointer pointer)
    {
        if (!isDragging) return;
        place += pointer.Moved.Y / Step;
        // Pulled beyond its end, a list that has one stops following the hand.
        if (!IsEndless && (place < 0 || place > buttons.Count - 1))
        {
            place = Math.Clamp(place, 0, buttons.Count - 1);
            isDragging = false;
        }
        SetCurrentItem(Wrapped((int)MathF.Round(place)));
        PlaceItems();
    }

    public void DragEnded(Pointer pointer)
    {
        isDragging = false;
        if (CurrentItemIndex < buttons.Count) buttons[CurrentItemIndex].Push();
    }

    protected override void OnEnable() => UpdateItems();

    protected override void OnDisable() => ClearItems();

    protected override void OnFrame()
    {
        if (isDragging || buttons.Count == 0) return;
        float gap = FromMiddle(CurrentItemIndex);
        if (MathF.Abs(gap) * Step <= AtRest) return;
        // The same pace at any frame rate: a fixed share of the way every sixtieth of a second.
        place += gap * (1 - MathF.Pow(1 - Math.Min(0.02f * SmoothSpeed, 0.9f), Clock.UnscaledDelta * 60));
        if (IsEndless) place = (place % buttons.Count + buttons.Count) % buttons.Count;
        PlaceItems();
    }

    private void PlaceItems()
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            var area = buttons[i].Area;
            (area.AnchorMin, area.AnchorMax, area.Pivot, area.Position) = (new(0, 0.5f), new(1, 0.5f), new(0.5f), new(0, -FromMiddle(i) * Step));
        }
    }

    private int Wrapped(int index) => (index % buttons.Count + buttons.Count) % buttons.Count;

    /// <summary>Distance of an entry from the middle in entries; if the list wraps around, the shorter way.</summary>
    private float FromMiddle(int index)
    {
        float away = index - place;
        if (!IsEndless) return away;
        float half = buttons.Count / 2f;
        return ((away + half) % buttons.Count + buttons.Count) % buttons.Count - half;
    }
}
