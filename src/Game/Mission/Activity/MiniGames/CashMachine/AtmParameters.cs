using Halyard.Engine.Maths;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>The rules of the cash machines.</summary>
/// <param name="Time">Seconds to reach the end of the path.</param>
/// <param name="Score">By the share of them that is left.</param>
/// <param name="CriticalDistance">How far beside the path one may be.</param>
public sealed record AtmParameters(float Time, Curve Score, float CriticalDistance, AtmScheme Scheme, ActivityReward RewardContainer)
    : IAdditionalActivityParameters
{
    public const string Game = "cash-machine";

    public static AtmParameters Read(QuestData data)
        => new(data.Span("time"), data.Value.Get("score").Curve(), data.Span("criticalDistance"), ComplexAtmScheme.Read(data, "paths"),
            ActivityReward.Read(data));

    public int CalculateScore(float timePercent) => (int)MathF.Floor(Score[timePercent]);
}
