using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>A multiplier for taps from a certain rate on.</summary>
public readonly record struct MultiplyThreshold(float Threshold, int Multiply);

/// <summary>The settings of the treadmills. Times are in seconds, rates in taps a second.</summary>
/// <param name="ProfitTime">Taps are counted in windows of this length.</param>
/// <param name="StepsByWindow">His steps in a window, for equal parts of the run: each quicker than the last.</param>
/// <param name="DelayBreakTime">For so long at the beginning nobody is thrown off.</param>
/// <param name="RunThreshold">Whoever is not faster is thrown off.</param>
/// <param name="BuffName">For three stars.</param>
public sealed record TreadmillParameters(float ProfitTime, int[] StepsByWindow, float TotalTime, float DelayBreakTime,
    MultiplyThreshold[] MultiplyThresholds, float RunThreshold, string BuffName, float BuffDuration, ActivityReward RewardContainer) : IAdditionalActivityParameters
{
    public const string Game = "treadmill";

    public static TreadmillParameters Read(QuestData data) => new(data.Span("profitTime"),
        data.Some("paces", pace => pace.Whole("steps")), data.Span("totalTime"), data.Number("delayBreakTime"),
        data.Some("multipliers", step => new MultiplyThreshold(step.Number("from"), step.Whole("times"))), data.Number("runThreshold"),
        data.Key<IInfo>("buff").Name, data.Number("buffDuration"), ActivityReward.Read(data));

    public bool IsRun(float speed) => RunThreshold < speed;

    public int GetMultiply(float rate)
    {
        int most = 1;
        foreach (var (threshold, multiply) in MultiplyThresholds)
            if (threshold < rate) most = Math.Max(most, multiply);
        return most;
    }

    /// <summary>The number of the step that gives a multiplier, counted from 1; 0 below all of them.</summary>
    public int GetCeilIndexMultiplay(int multiply)
    {
        int best = 0;
        for (int i = 0; i < MultiplyThresholds.Length; i++)
            if (MultiplyThresholds[i].Multiply <= multiply && (best == 0 || MultiplyThresholds[i].Multiply > MultiplyThresholds[best - 1].Multiply))
                best = i + 1;
        return best;
    }
}
