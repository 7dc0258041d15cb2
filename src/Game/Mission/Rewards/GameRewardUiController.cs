/*
 * Runs the reward pop-up from opening to closing. Opening silences the sound and drops any earlier
 * offer, so SetRewardForDouble has to come after it. A click on the advert button leads to
 * RunPaid, whose callback doubles what the view shows and gives the same rewards once more.
 * Closing restores the sound and then runs the actions that AfterReward has gathered.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rating;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Offers;

namespace Halyard.Game.Mission.Rewards;

public sealed class GameRewardUiController : PausingUIController, IGameRewardUIController, ISoundPauseChanger
{
    [Inject] private IGameRewardView view = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IRateUsView rateUsView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private IAdvertTact advertTact = null!;

    private IReadOnlyList<Reward>? rewards;
    private string adsPlacement = "";
    private Action? afterReward;

    public override void OnOpen()
    {
        base.OnOpen();
        soundManager.SetPause(this, true);
        rewards = null;
        view.ToggleAdsButton(false);
    }

    public override void OnClose()
    {
        if (!IsOpened) return;
        base.OnClose();
        soundManager.SetPause(this, false);
        rateUsView.RewardClosed();
        // The field is emptied before the call, so an action queued while these run is not wiped
        // afterwards.
        var next = afterReward;
        afterReward = null;
        next?.Invoke();
    }

    public void AfterReward(Action next)
    {
        if (IsOpened) afterReward += next;
        else next();
    }

    public void SetRewardForDouble(IReadOnlyList<Reward> rewardsForDouble, string adsPlacementForDouble)
    {
        (rewards, adsPlacement) = (rewardsForDouble, adsPlacementForDouble);
        // The order matters: a turn is asked for only when a rewarded advert is ready.
        view.ToggleAdsButton(adsManager.IsRewardReady(ignoreTimer: true) && advertTact.TryTakeTurn());
    }

    public void DoubleRewardClick()
    {
        view.ToggleAdsButton(false);
        if (rewards is not { } offered) return;
        // The offer is used up before the advert starts, so a second click finds null and returns.
        rewards = null;
        adsManager.RunPaid(videoCoinsManager, adsPlacement, ignoreTimer: true, isWatched =>
        {
            if (!isWatched) return;
            view.DoubleCurrentReward();
            rewardManager.GiveReward(offered);
        });
    }
}
