/*
 * Maps a prop's family to the statistic that a kick or a knock-down counts towards, with null
 * where there is none, which callers must expect.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>Categories of props for statistics.</summary>
public static class PDOAchievementTypes
{
    /// <summary>
    /// The switches match these strings exactly, including case. Scarecrow has no arm in either, so
    /// it yields null.
    /// </summary>
    public const string Pillar = "PDO/Pillar", TrashCan = "PDO/TrashCan", Fence = "PDO/Fence", Scarecrow = "PDO/Scarecrow";

    public static GameStatisticsType? OnKick(string family) => family switch
    {
        Pillar => GameStatisticsType.KickPillars,
        TrashCan => GameStatisticsType.KickTrashCans,
        Fence => GameStatisticsType.KickFences,
        _ => null,
    };

    public static GameStatisticsType? OnKnock(string family) => family switch
    {
        Pillar => GameStatisticsType.KnockDownPillars,
        TrashCan => GameStatisticsType.KnockDownTrashCans,
        Fence => GameStatisticsType.KnockDownFences,
        _ => null,
    };
}
