/*
 * Limits the casino wheel to one spin per period and keeps a won prize across restarts.
 * StartGambling leads to SetUp, which refreshes the lock and opens the wheel. When the wheel
 * stops, StopFortuneWheel saves the time and the prize; when the prize is claimed,
 * OnAfterCompleteReward saves the time again, clears the prize and sets up the next spin. Between
 * these two moments waitRewardPickUp is true and suspends the waiting time.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Global.Casino.Wheels;

/// <summary>The casino's wheel, with one free spin a day by the device's clock.</summary>
public sealed class CasinoWheelOfFortuneManager : BaseWheelOfFortuneManager<ICasinoWheelOfFortuneView, IMenuRewardView>, IGamble
{
    private const string TimerKey = "WheelOfFortuneTimerKeyCasino", CasinoWheelHardRewardsGottenKey = nameof(CasinoWheelHardRewardsGottenKey);

    /// <summary>Saved key of a prize that was won and not claimed yet.</summary>
    private const string WaitingRewardKey = "CasinoWheelWaitingReward";

    private static readonly TimeSpan PeriodOfPlay = TimeSpan.FromDays(1);

    [Inject] private ITimeManager timeManager = null!;

    private bool waitRewardPickUp, isStartedFromGamblesView;

    public string CurrencyType => "";

    public TimeSpan Wait
    {
        get
        {
            // A pending prize counts as no wait, or the lock would lie over a wheel whose prize is
            // still to be claimed.
            if (waitRewardPickUp) return TimeSpan.Zero;
            var now = timeManager.GetCurrentDateTime();
            // A clock that was set back by more than the period frees the wheel at once.
            bool isFree = PreferenceManager.LoadValue(TimerKey, DateTime.MinValue) - now >= PeriodOfPlay;
            var elapsed = isFree ? PeriodOfPlay : PreferenceManager.TimeSince(TimerKey, now);
            // With the time saved at 10:00 and the clock at 16:00, 6 hours have passed and 18
            // remain. From 24 hours on the result is zero, not negative.
            return elapsed < PeriodOfPlay ? PeriodOfPlay - elapsed : TimeSpan.Zero;
        }
    }

    protected override WheelKind Kind => WheelKind.Casino;

    public override void PostResolved()
    {
        base.PostResolved();
        CurrentReward = DatabaseManager.FindInfo<WheelReward>(PreferenceManager.LoadValue(WaitingRewardKey, ""));
        waitRewardPickUp = CurrentReward != null;
    }

    public GambleType GetGambleType() => GambleType.WheelOfFortune;

    public bool GetStartFromGambleParameter() => isStartedFromGamblesView;

    public void SetStartFromGambleParameter(bool status) => isStartedFromGamblesView = status;

    public void StartGambling(bool startedFromGamblesView)
    {
        isStartedFromGamblesView = startedFromGamblesView;
        SetUp();
    }

    public void DoubleRewardClick()
    {
        if (waitRewardPickUp) GetReward(true, RewardedAdsPlacements.DblCasino);
    }

    public override void StopFortuneWheel() => SetTimer(CurrentReward);

    protected override string GetHardRewardsGottenKey() => CasinoWheelHardRewardsGottenKey;

    protected override string GetInterstitialAdsPlacements() => InterstitialAdsPlacements.CasFortune;

    protected override void SlowUpdate()
    {
        // The value is read once, so that text and lock agree. The text is set first, so the panel
        // doesn't appear with an old time.
        var wait = Wait;
        if (wait > TimeSpan.Zero) WheelView.SetTimerValue(Countdown.Format(wait));
        WheelView.SetActiveBlockerPanel(wait > TimeSpan.Zero);
    }

    protected override void OnAfterCompleteReward()
    {
        SetTimer(waiting: null);
        SetUp();
    }

    private void SetUp()
    {
        // The lock is refreshed at once instead of at the next slow update. ShowWaitingPrize has
        // to follow OpenPanel, which sets the index to land on and puts the wheel in its Prepared
        // state.
        SlowUpdate();
        if (!OpenPanel()) WheelView.Leave();
        else if (waitRewardPickUp) WheelView.ShowWaitingPrize();
    }

    /// <summary>Starts the waiting period. The prize is saved with it, so that quitting before the claim loses nothing.</summary>
    private void SetTimer(WheelReward? waiting)
    {
        waitRewardPickUp = waiting != null;
        // The claim overwrites the time saved at the stop: a wheel that stops at 10:00 and is
        // claimed at 10:05 is free again at 10:05 the next day.
        PreferenceManager.SaveValue(TimerKey, timeManager.GetCurrentDateTime());
        PreferenceManager.SaveValue(WaitingRewardKey, waiting?.GetName() ?? "");
        PreferenceManager.EmergencySave();
    }
}
