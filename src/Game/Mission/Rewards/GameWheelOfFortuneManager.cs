using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Offers;

namespace Halyard.Game.Mission.Rewards;

public interface IGameWheelOfFortuneManager : IWheelOfFortuneManager
{
    /// <summary>Keeps the wheel away. It keeps out of quests by itself.</summary>
    void SetBlockStatus(bool blocked);

    /// <summary>False until the first wheel has been opened; that one costs no advert.</summary>
    bool IsFirstPlayed();
}

/// <summary>
/// The street wheel, which the notice key offers now and then in free play. A spin costs an advert: an interstitial where the game shows those, else a
/// rewarded one.
/// </summary>
public sealed class GameWheelOfFortuneManager : BaseWheelOfFortuneManager<GameWheelOfFortuneView, IGameRewardView>, IGameWheelOfFortuneManager
{
    private const string FirstGameOnGameScenePlayed = "firstGameOnGameScenePlayed", GameWheelHardRewardsGottenKey = "GameWheelHardRweardsGottenKey";

    /// <summary>Unscaled seconds until the wheel is offered for the first time, and again.</summary>
    private const double FirstPeriodForGameWheel = 600, PeriodForGameWheel = 1800;

    /// <summary>Seconds of game time for which it is offered.</summary>
    private const float OfferSeconds = 30;

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IAdvertTact tact = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private readonly NoticeOffer offer;
    private double lastWheelPlayingTime;
    private bool hasBlock, firstGamePlayed, isFree;

    public GameWheelOfFortuneManager() => offer = new()
    {
        Icon = "gift", TitleKey = GambleType.WheelOfFortune.TitleKey(), AnswerKey = "Show me", Rank = OfferRank.Idle, Seconds = OfferSeconds, Accept = Open,
    };

    /// <summary>Whether the spin is paid with a rewarded advert.</summary>
    public bool AsksForAdvert => !isFree && AdsManager.GetInterstitialState() != InterstitialState.PaidAdsReady;

    /// <summary>Whether he can spin, which needs an advert once that is how he pays.</summary>
    public bool CanSpin => !AsksForAdvert || AdsManager.IsRewardReady(ignoreTimer: true);

    protected override WheelKind Kind => WheelKind.Street;

    /// <summary>Whether the hero is in free play, neither wanted nor in a fight, the player can see an offer, and the story has not just spoken.</summary>
    private bool IsGoodMoment => !hasBlock && commonGameView.IsActive() && gameConditionManager.IsPlayerAlive() && !gameConditionManager.IsTutorialActive()
        && !gameConditionManager.IsQuestActive() && !gameConditionManager.PreparingForQuest() && !gameConditionManager.IsLossShown()
        && !tact.IsInAction && !noticeKey.IsStoryFresh;

    private bool IsDue => Clock.UnscaledNow - lastWheelPlayingTime >= (firstGamePlayed ? PeriodForGameWheel : FirstPeriodForGameWheel);

    private bool HasAdvert => AdsManager.GetInterstitialState() switch
    {
        InterstitialState.Cooldown => false,
        InterstitialState.NotAvailable => AdsManager.IsRewardReady(ignoreTimer: true) || !World.Companion<LocalServices>().IsReachable,
        _ => true,
    };

    public override void PostResolved()
    {
        base.PostResolved();
        firstGamePlayed = PreferenceManager.LoadValue(FirstGameOnGameScenePlayed, false);
        CloseWheel();
    }

    public void SetBlockStatus(bool blocked) => hasBlock = blocked;

    public bool IsFirstPlayed() => firstGamePlayed;

    public override void StartWheel()
    {
        if (!AsksForAdvert) base.StartWheel();
        else
            AdsManager.RunPaid(VideoCoinsManager, RewardedAdsPlacements.DblFortune, ignoreTimer: true, isWatched =>
            {
                if (isWatched) WheelView.RunWheel();
            });
    }

    /// <summary>Starts the period anew.</summary>
    public void CloseWheel() => lastWheelPlayingTime = Clock.UnscaledNow;

    /// <summary>Lets the period be over.</summary>
    public void SkipWait() => lastWheelPlayingTime = Clock.UnscaledNow - PeriodForGameWheel;

    protected override string GetHardRewardsGottenKey() => GameWheelHardRewardsGottenKey;

    protected override string GetInterstitialAdsPlacements() => InterstitialAdsPlacements.GamFortune;

    protected override void OnAfterCompleteReward() => WheelView.Close();

    protected override void SlowUpdate()
    {
        if (Clock.Scale < 1) return;
        if (!IsGoodMoment)
        {
            // It comes back afterwards.
            if (noticeKey.IsOffered(offer)) SkipWait();
            noticeKey.Withdraw(offer);
        }
        else if (IsDue && !AdsManager.IsPayUser() && HasAdvert)
        {
            CloseWheel();
            noticeKey.Offer(offer);
        }
    }

    private void Open()
    {
        isFree = !firstGamePlayed;
        OpenPanel();
        PreferenceManager.SaveValue(FirstGameOnGameScenePlayed, firstGamePlayed = true);
    }
}
