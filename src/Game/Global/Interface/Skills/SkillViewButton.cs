/*
 * Draws one skill as a card with icon, name and level marks, and reports its selection by name.
 * Init must fill a row made from Template before it shows anything; afterwards the scroll calls
 * SetSelected and the view calls Repaint when the level changes.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Lists;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>An entry of the skill list with name and level.</summary>
public sealed class SkillViewButton : Visual, IScrollSelectable
{
    public const float Height = 72;

    public static readonly Template Template = new("Skill", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, Height);
        thing.Add(new PushButton());
        thing.Add(new SkillViewButton());
    });

    /// <summary>
    /// Null until Init; Paint then draws nothing and GetSkillName returns an empty string.
    /// </summary>
    private SkillInfo? info;
    private bool isSelected;
    private Action<string>? onClick;

    public PushButton Button => field ??= Object.Get<PushButton>();

    public void Init(SkillInfo skill, Action<string> onClick)
    {
        (info, this.onClick) = (skill, onClick);
        Button.Caption = skill.Caption;
        Repaint();
    }

    public void Refresh(bool isSelected)
    {
        Set(ref this.isSelected, isSelected);
        Button.IsEntry = isSelected;
    }

    public void SetSelected(bool isSelected, bool callOnClick)
    {
        // The callback runs before the row itself is marked as selected.
        if (callOnClick && info != null) onClick?.Invoke(info.Name);
        Refresh(isSelected);
    }

    public Rectangle GetTransform() => Object.Get<Rectangle>();

    public string GetSkillName() => info?.Name ?? "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (info == null) return;
        bool flies = Button.State is ControlState.Focused or ControlState.Pressed;
        // Leaves 8 of the row's height free as the gap between cards, and 16 at the right, where
        // the focused flag can grow.
        var card = size - new Vector2(16, 8);
        if (flies) paper.Flag(Vector2.Zero, card + new Vector2(14 * Moves.Arrive(Button.Unfurled), 0), Palette.Amber, 0.25f);
        else paper.Plate(Vector2.Zero, card, isSelected ? Palette.ClothFolded : Palette.ClothFolded.Faded(0.45f));
        paper.Icon(info.Icon, new(44, card.Y / 2), 44, Palette.Ink);
        Write(paper, Button.Caption, Letters.Lead, new(84, card.Y / 2 - 13), Palette.Ink, room: card.X - 100);
        // One mark per level, 28 wide in steps of 34. With five levels and CurrentUpgrade 2, marks
        // 0 and 1 are dark and three are faded.
        for (int i = 0; i < info.UpgradeInfos.Count; i++)
            paper.Plate(new(84 + i * 34, card.Y / 2 + 12), new(28, 10), i < info.CurrentUpgrade ? Palette.Ink : Palette.Ink.Faded(0.18f), 3);
    }
}
