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

    private PushButton button = null!;
    private SkillInfo? info;
    private bool isSelected;
    private Action<string>? onClick;

    public void Init(SkillInfo skill, Action<string> onClick)
    {
        button = Object.Get<PushButton>();
        (info, this.onClick) = (skill, onClick);
        button.Caption = skill.Caption;
        button.SetClick(() => onClick(skill.Name));
        Repaint();
    }

    public PushButton Button => button;

    public void Refresh(bool isSelected)
    {
        Set(ref this.isSelected, isSelected);
        button.IsEntry = isSelected;
    }

    public void SetSelected(bool isSelected, bool callOnClick)
    {
        if (callOnClick && info != null) onClick?.Invoke(info.Name);
        Refresh(isSelected);
    }

    public Rectangle GetTransform() => Object.Get<Rectangle>();

    public string GetSkillName() => info?.Name ?? "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (info == null) return;
        bool flies = button.State is ControlState.Focused or ControlState.Pressed;
        var card = size - new Vector2(16, 8);
        if (flies) paper.Flag(Vector2.Zero, card + new Vector2(14 * Moves.Arrive(button.Unfurled), 0), Palette.Amber, 0.25f);
        else paper.Plate(Vector2.Zero, card, isSelected ? Palette.ClothFolded : Palette.ClothFolded.Faded(0.45f));
        paper.Icon(info.Icon, new(44, card.Y / 2), 44, Palette.Ink);
        Write(paper, button.Caption, Letters.Lead, new(84, card.Y / 2 - 13), Palette.Ink, room: card.X - 100);
        for (int i = 0; i < info.UpgradeInfos.Count; i++)
            paper.Plate(new(84 + i * 34, card.Y / 2 + 12), new(28, 10), i < info.CurrentUpgrade ? Palette.Ink : Palette.Ink.Faded(0.18f), 3);
    }
}
