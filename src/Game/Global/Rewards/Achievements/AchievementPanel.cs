/*
 * Fills a goal row from an achievement and paints a star per level, leftwards from the row's end,
 * solid for the levels reached and faint for the rest.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.Window;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>The row of an achievement, with a star for each level.</summary>
public sealed class AchievementPanel : GoalRow
{
    public static readonly Template Template = TemplateOf<AchievementPanel>();

    private const float Star = 24;

    private int levels, reached;

    public void Init(AchievementItemInfo info)
    {
        (levels, reached) = (info.Record.Levels.Length, info.CurrentLevel);
        Show(info.Type, info.Title, info.Icon, info.MaxAchievementRate(), info.Goal, info.HasReward);
    }

    protected override float PaintMarks(IPaper paper, Vector2 end)
    {
        // Stars are centred in slots of 24: with three levels they lie 60, 36 and 12 to the left
        // of the end, and 72 is returned as the width used.
        for (int i = 0; i < levels; i++)
            paper.Icon("star", end - new Vector2((levels - i - 0.5f) * Star, 0), Star - 2, i < reached ? Palette.Ink : Palette.Ink.Faded(0.18f));
        return levels * Star;
    }
}
