using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>
/// The names of the categories beside their icons, while the player looks for one: as long as the pointer is on the icons, for a moment after keys have
/// moved along them, and whenever a newcomer enters the shop, until he does something. They take the place of the items meanwhile.
/// </summary>
public sealed class ShelfNames : Visual
{
    private const double LastingSeconds = 1.2, IntroductionSeconds = 6;

    /// <summary>Reference pixels by which the flag of an icon reaches below its name.</summary>
    private const float Seam = 22;

    private const float RowHeight = 57, Indent = 18;

    private bool isShown, isPointedAt;
    private double lastMoved = double.NegativeInfinity, foldsAt;
    private float offset;

    /// <summary>Position of the pointer when they were introduced; null once the player has moved on.</summary>
    private Vector2? pointerBefore;

    public required ScrollView Icons { get; init; }
    public required IReadOnlyList<ItemTypeButton> Tabs { get; init; }

    /// <summary>What lies in the same place.</summary>
    public required IReadOnlyList<Group> Others { get; init; }

    /// <summary>The name of a tab's category in the player's language.</summary>
    public required Func<ItemTypeButton, string> NameOf { get; init; }

    /// <summary>Called when an icon gets the focus.</summary>
    public void Reached()
    {
        isPointedAt = World.Interface.Focus.IsByPointer;
        foldsAt = Clock.UnscaledNow + LastingSeconds;
    }

    /// <summary>Called when keys open the next category from elsewhere. Only whoever goes on and on looks for another one.</summary>
    public void Leafed()
    {
        if (Clock.UnscaledNow < lastMoved + LastingSeconds) foldsAt = Clock.UnscaledNow + LastingSeconds;
        lastMoved = Clock.UnscaledNow;
    }

    /// <summary>Shows them to somebody who has yet to learn the icons.</summary>
    public void Introduce()
    {
        pointerBefore = World.Input.Pointer;
        lastMoved = foldsAt = Clock.UnscaledNow + IntroductionSeconds;
    }

    public void Fold() => (isPointedAt, foldsAt, pointerBefore) = (false, 0, null);

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (!isShown) return;
        foreach (var tab in Tabs)
        {
            if (!tab.Object.IsActive) continue;
            float y = size.Y - Object.Get<Rectangle>().FromCanvas(tab.Button.Area.Middle).Y;
            if (y < RowHeight / 2 || y > size.Y - RowHeight / 2) continue;
            bool isMarked = tab.Button.IsFocused || tab.IsOpen;
            if (isMarked) paper.Plate(new(-Seam, y - RowHeight / 2), new(size.X + Seam, RowHeight), tab.Button.IsFocused ? Palette.Amber : Palette.Cloth);
            Write(paper, NameOf(tab), Letters.Lead, new(Indent, y), isMarked ? Palette.Ink : Palette.Cloth, room: size.X - 2 * Indent);
        }
    }

    protected override void OnFrame()
    {
        if (pointerBefore is { } before && World.Input.Pointer != before) (foldsAt, pointerBefore) = (0, null);
        if (isPointedAt && !Icons.Area.Contains(World.Interface.FromPixel(World.Input.Pointer, Icons.Area.Canvas))) Fold();
        Set(ref isShown, isPointedAt || Clock.UnscaledNow < foldsAt);
        Set(ref offset, Icons.Offset);
        foreach (var other in Others) other.Opacity = isShown ? 0 : 1;
    }
}
