using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>The settings of the jail and of the escape from it. Times are in seconds.</summary>
/// <param name="PrisonTime">The sentence.</param>
/// <param name="CurrencyType">Of the fine that buys the hero out.</param>
/// <param name="JailEscapeQuestId">The quest that runs the escape.</param>
/// <param name="TotalTime">Of an escape.</param>
public sealed record JailParameters(int PrisonTime, string CurrencyType, int PenaltyPrice, string JailEscapeQuestId, float TotalTime,
    ActivityReward RewardContainer)
    : IAdditionalActivityParameters
{
    public const string Game = "jail";

    public static JailParameters Read(QuestData data) => new(data.Whole("prisonTime"), data.Key<IInfo>("currency").Name, data.Amount("fine"),
        data.Name("escapeQuest", NameKind.Quest), data.Span("escapeTime"), ActivityReward.Read(data));
}
