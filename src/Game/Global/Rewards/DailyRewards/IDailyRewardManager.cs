using Halyard.Game.Bindora;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyRewards;

public static class DailyRewardKeysContainer
{
    public const string LastRewardDate = nameof(LastRewardDate), LastRewardDayIndex = nameof(LastRewardDayIndex), LastWeekId = nameof(LastWeekId);

    /// <summary>Only in the saves of earlier versions.</summary>
    public const string LastWeekIndex = nameof(LastWeekIndex);
}

/// <summary>The login reward, which can be claimed 24 hours of server time after the last one.</summary>
public interface IDailyRewardManager : IBean
{
    /// <summary>False without the server's time.</summary>
    /// <param name="timer">Until the next claim.</param>
    bool DoesAnyDailyRewardAvailable(out TimeSpan timer);

    /// <param name="currentDay">Index of the next day to claim.</param>
    IReadOnlyList<RewardDay> GetCurrentWeekRewards(out int currentDay);

    /// <summary>Claims the day, if it is time, and answers what was really given. Nothing is put on.</summary>
    IReadOnlyList<RewardItem> GiveCurrentDayReward();

    /// <summary>False during the tutorial too.</summary>
    bool AvailableDailyReward();
}
