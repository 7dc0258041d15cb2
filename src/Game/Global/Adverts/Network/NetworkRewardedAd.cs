/*
 * Run shows the advert and keeps the callback, events set the state, and RewardUpdate, which has
 * to be called regularly with the unscaled time, finishes the run. Finished is reported as soon as
 * the reward is earned; Skipped follows a failure to show, or half a second after closing without
 * a reward. Finishing also loads the next advert.
 */
namespace Halyard.Game.Global.Adverts.Network;

/// <summary>Turns the network's events into one result for each run. The reward may be reported a moment after the advert has closed.</summary>
internal sealed class NetworkRewardedAd(IAdService service, string id) : NetworkAdUnit(service, AdFormat.Rewarded, id)
{
    private const double DelayTimeWaitingForReward = 0.5;

    private enum RewardState { Wait, Started, Completed }

    private Action<AdsResult>? rewardedCallback;
    private RewardState state;
    private bool isWaitingForReward;
    private double? closedAt;

    public void Run(Action<AdsResult> callback)
    {
        rewardedCallback = callback;
        ShowAdvert();
    }

    public void RewardUpdate(double unscaledNow)
    {
        if (!isWaitingForReward) return;
        // The wait starts at the first update after the Closed event: if that comes at 100.0, a
        // run without a reward ends at the first update from 100.5 on.
        closedAt ??= unscaledNow;
        if (state == RewardState.Completed || unscaledNow - closedAt >= DelayTimeWaitingForReward) Close();
    }

    protected override void OnEvent(AdEvent news)
    {
        switch (news)
        {
            case AdEvent.Opening: state = RewardState.Started; break;
            case AdEvent.FailedToShow: Close(); break;
            case AdEvent.Closed: isWaitingForReward = true; break;
            case AdEvent.RewardEarned:
                state = RewardState.Completed;
                RewardCallbackResult(AdsResult.Finished);
                break;
        }
    }

    private void Close()
    {
        // If the reward has already taken the callback, this Skipped reaches nobody.
        RewardCallbackResult(AdsResult.Skipped);
        (state, isWaitingForReward, closedAt) = (RewardState.Wait, false, null);
        LoadNew();
    }

    private void RewardCallbackResult(AdsResult result)
    {
        (var callback, rewardedCallback) = (rewardedCallback, null);
        callback?.Invoke(result);
    }
}
