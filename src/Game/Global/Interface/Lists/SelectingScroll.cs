/*
 * Scrolls by shifting ItemsPlace along one axis while one entry stays current. A drag sets the
 * shift directly and selects the entry nearest to the middle of CenterPlace. When it ends, Aim
 * works out the shift that would centre that entry, and OnFrame eases towards it. Aim measures the
 * entries where they stand now, so position has to agree with the layout when it is called.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Lists;

/// <summary>A row or column of entries that is scrolled by dragging; the one nearest to the middle is selected and snaps to it.</summary>
public sealed class SelectingScroll : Component, IPointerTarget
{
    public enum ScrollDirection { Horizontal = 0, Vertical = 1 }

    private readonly List<IScrollSelectable> items = [];
    private IScrollSelectable? currentItem;
    private float position, targetPosition, smoothDampVelocity;
    private bool isDragging, needScrollAllItems;

    /// <summary>The rectangle to which the selected entry snaps.</summary>
    public required Rectangle CenterPlace { get; init; }

    /// <summary>The scrolled parent of the entries.</summary>
    public required Rectangle ItemsPlace { get; init; }

    public ScrollDirection Direction { get; init; } = ScrollDirection.Vertical;
    public float SmoothTime { get; init; } = 0.2f;

    public PointerUse Uses => PointerUse.Drag;

    public void SetItems(IReadOnlyList<IScrollSelectable> added)
    {
        items.AddRange(added);
        // The first added entry becomes the current one without a SetSelected call; an empty list
        // leaves no current entry.
        currentItem = added.Count > 0 ? added[0] : null;
        needScrollAllItems = true;
    }

    public void SetSelectedItem(IScrollSelectable item)
    {
        currentItem?.SetSelected(false, false);
        currentItem = item;
        item.SetSelected(true, false);
        Aim();
    }

    public void ClearItems()
    {
        items.Clear();
        currentItem = null;
        MoveTo(0);
    }

    public void DragStarted(Pointer pointer) => isDragging = true;

    public void Dragged(Pointer pointer)
    {
        MoveTo(position + Along(pointer.Moved));
        // Nothing is told to the entries until another one comes nearest, so a long drag within
        // one entry causes no calls.
        if (Closest() is not { } closest || closest == currentItem) return;
        currentItem?.SetSelected(false, false);
        currentItem = closest;
        // The second argument is true here, where a drag made the choice, and false in
        // SetSelectedItem.
        closest.SetSelected(true, true);
    }

    public void DragEnded(Pointer pointer)
    {
        Aim();
        isDragging = false;
    }

    protected override void OnFrame()
    {
        // Waits for a frame in which the last entry has a width, because its middle is needed to
        // work out the shift.
        if (needScrollAllItems && items.Count > 0 && items[^1].GetTransform().Width > 0)
        {
            // The whole list runs past once, so that the player sees what there is.
            needScrollAllItems = false;
            MoveTo(position + Along(CenterPlace.Middle - items[^1].GetTransform().Middle));
            // Arranged at once so that Aim measures the entries at the shift just set, not at the
            // one before it.
            ItemsPlace.Canvas?.Arrange();
            Aim();
        }
        if (!isDragging && MathF.Abs(position - targetPosition) > 0.05f)
            MoveTo(Numbers.SmoothDamp(position, targetPosition, ref smoothDampVelocity, SmoothTime, Clock.UnscaledDelta));
    }

    private void Aim()
    {
        smoothDampVelocity = 0;
        // With position 40, the place's middle at 300 and the entry's at 250, the target is 90:
        // the entry has 50 still to go. Without a current entry the list returns to 0.
        targetPosition = currentItem == null ? 0 : position + Along(CenterPlace.Middle - currentItem.GetTransform().Middle);
    }

    private IScrollSelectable? Closest()
    {
        IScrollSelectable? closest = null;
        float least = float.MaxValue;
        foreach (var item in items)
        {
            float distance = Vector2.Distance(item.GetTransform().Middle, CenterPlace.Middle);
            // Of two entries equally far away the later one wins, since only a greater distance is
            // passed over.
            if (distance > least) continue;
            (closest, least) = (item, distance);
        }
        return closest;
    }

    private float Along(Vector2 way) => Direction == ScrollDirection.Vertical ? way.Y : way.X;

    private void MoveTo(float to)
    {
        position = to;
        ItemsPlace.Shift = Direction == ScrollDirection.Vertical ? new(0, position) : new(position, 0);
    }
}
