using Halyard.Game.Bindora;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyRewards;

public static class DailyRewardKeysContainer
{
    public const string LastRewardDate = nameof(LastRewardDate), LastRewardDayIndex = nameof(LastRewardDayIndex), LastWeekId = nameof(LastWeekId);

    /// <summary>Saved key that only earlier versions used.</summary>
    public const string LastWeekIndex = nameof(LastWeekIndex);
}

/// <summary>The login reward, which can be claimed 24 hours of server time after the last one.</summary>
public interface IDailyRewardManager : IBean
{
    /// <summary>Whether the reward can be claimed now; false without the server's time.</summary>
    /// <param name="timer">Until the next claim.</param>
    bool DoesAnyDailyRewardAvailable(out TimeSpan timer);

    /// <param name="currentDay">Index of the next day to claim.</param>
    IReadOnlyList<RewardDay> GetCurrentWeekRewards(out int currentDay);

    /// <summary>Claims the day's reward if possible, and returns what was granted. Nothing is equipped.</summary>
    IReadOnlyList<RewardItem> GiveCurrentDayReward();

    /// <summary>Whether the reward can be claimed and the tutorial is over.</summary>
    bool AvailableDailyReward();
}
