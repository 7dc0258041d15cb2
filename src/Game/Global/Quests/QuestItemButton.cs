/*
 * Draws a row of the quest list on the same object as its push button. The template builds the
 * row, Init gives it a quest and can do so again when another line is shown, and Refresh sets
 * whether it is selected. Paint reads the quest, so Init has to come before it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Quests;

/// <summary>A row of the quest list, with a tick if the quest is done and a lock if it can't be started yet.</summary>
public sealed class QuestItemButton : Visual
{
    private const float Height = 80, IconSize = 40;

    private bool isSelected;

    public static Template Template { get; } = new(nameof(QuestItemButton), row =>
    {
        row.Add(new Rectangle { Size = new(0, Height) });
        row.AddPushButton();
        row.Add(new QuestItemButton());
    });

    public QuestInfoView Quest { get; private set; } = null!;

    public PushButton Button => Object.Get<PushButton>();

    public void Init(QuestInfoView quest, Action<string> onClick)
    {
        (Quest, Button.Caption) = (quest, quest.Title);
        Button.SetClick(() => onClick(quest.QuestId));
        Repaint();
    }

    public void Refresh(bool selected)
    {
        Set(ref isSelected, selected);
        Button.IsEntry = selected;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        var (corner, cloth) = (new Vector2(0, 4), size - new Vector2(0, 8));
        if (Button.IsFocused) paper.Flag(corner, cloth, Palette.Amber);
        else if (isSelected) paper.Flag(corner, cloth, Palette.ClothFolded);
        // Focus outranks the quest's state, and completed outranks available, here as in the icon
        // below.
        var ink = Button.IsFocused || Quest.Available && !Quest.Completed ? Palette.Ink : Quest.Completed ? Palette.TealDeep : Palette.ClothQuiet;
        paper.Icon(Quest.Completed ? "check" : Quest.Available ? Quest.Icon : "lock", new(20 + IconSize / 2, size.Y / 2), IconSize, ink);
        // In a row 600 wide the title starts at 76 and has 600 - 40 - 72 = 488 of room, which
        // leaves 36 at the right.
        Write(paper, Quest.Title, Letters.Lead, new(IconSize + 36, size.Y / 2), ink, room: size.X - IconSize - 72);
    }
}
