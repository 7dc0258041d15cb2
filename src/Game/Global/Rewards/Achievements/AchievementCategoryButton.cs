/*
 * Draws a category's button from the state of a PushButton on the same object and from values that
 * its owner sets. AddTo creates the area, the button and this visual; Refresh then supplies the
 * title and selection, and SetCompleted the count. Until Refresh is called the name is empty.
 * Paint combines these with the button's focus to choose background and colours.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>The button of a category: its icon and name, with the number of unclaimed rewards.</summary>
public sealed class AchievementCategoryButton(string icon, PushButton button) : Visual
{
    public const float Height = 62;

    /// <summary>
    /// The icon is centred at 58 / 2 = 29 and so reaches from 11 to 47, which leaves 11 before the
    /// text.
    /// </summary>
    private const float IconSize = 36, TextStart = 58, TextEnd = 12;

    private string name = "";
    private bool isSelected;
    private int completed;

    public static AchievementCategoryButton AddTo(SceneObject row, AchievementCategory category, Action click)
    {
        var area = row.AddArea(category.ToString());
        (area.Size, area.Grow) = (new(Height), 1);
        var button = area.Object.AddPushButton(click);
        return area.Object.Add(new AchievementCategoryButton(IconOf(category), button));
    }

    public void Refresh(string title, bool selected)
    {
        Set(ref name, title);
        Set(ref isSelected, selected);
    }

    public void SetCompleted(int count) => Set(ref completed, count);

    public override void Paint(IPaper paper, Vector2 size)
    {
        // Focus or a press takes precedence over selection: the flag replaces the plate, and the
        // text stays in Ink even on a selected button.
        bool flies = button.State is ControlState.Focused or ControlState.Pressed;
        if (flies) paper.Flag(Vector2.Zero, size + new Vector2(12 * Moves.Arrive(button.Unfurled), 0), Palette.Amber, 0.2f);
        else paper.Plate(Vector2.Zero, size, isSelected ? Palette.Ink : Palette.ClothFolded);
        // Cloth is for the dark plate of a selected button; the other backgrounds take Ink.
        var colour = isSelected && !flies ? Palette.Cloth : Palette.Ink;
        paper.Icon(icon, new(TextStart / 2, size.Y / 2), IconSize, colour);
        // On a button 300 wide the name has 300 - 58 - 12 = 230 of room.
        Write(paper, name, Letters.Small, new(TextStart, size.Y / 2), colour, room: size.X - TextStart - TextEnd);
        // No badge at zero.
        if (completed > 0) paper.Badge(new(size.X - 10, 4), completed.ToString(), World.Interface.Letters);
    }

    /// <summary>
    /// Categories without an icon of their own get the flag, so a new one still draws.
    /// </summary>
    private static string IconOf(AchievementCategory category) => category switch
    {
        AchievementCategory.Moving => "climb",
        AchievementCategory.Kills => "fist",
        AchievementCategory.Vehicles => "car",
        AchievementCategory.FavoriteGuns => "pistol",
        AchievementCategory.Purchases => "shop",
        AchievementCategory.Collections => "knot",
        AchievementCategory.UseItems => "medkit",
        AchievementCategory.DestroyPDO => "kick",
        _ => "flag",
    };
}
