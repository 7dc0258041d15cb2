using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Rewards;

public interface IGameWheelOfFortuneManager : IWheelOfFortuneManager
{
    /// <summary>Keeps the wheel away. It keeps out of quests by itself.</summary>
    void SetBlockStatus(bool blocked);

    /// <summary>False until the first wheel has been offered; that one costs no advert.</summary>
    bool IsFirstPlayed();
}

/// <summary>
/// The street wheel, which interrupts free play now and then with a spin for an advert. That is an interstitial where the game shows those, else a
/// rewarded advert that the player asks for.
/// </summary>
public sealed class GameWheelOfFortuneManager : BaseWheelOfFortuneManager<GameWheelOfFortuneView, IGameRewardView>, IGameWheelOfFortuneManager
{
    private const string FirstGameOnGameScenePlayed = "firstGameOnGameScenePlayed", GameWheelHardRewardsGottenKey = "GameWheelHardRweardsGottenKey";

    /// <summary>Unscaled seconds until the wheel is offered for the first time, and again.</summary>
    private const double FirstPeriodForGameWheel = 600, PeriodForGameWheel = 1800;

    /// <summary>Speed in metres a second below which he stands, and the seconds for which he must: a driver also stops before he backs.</summary>
    private const float StandingSpeed = 1, StandingSeconds = 3;

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private double lastWheelPlayingTime, lastMoved;
    private bool hasBlock, firstGamePlayed, isFree;

    /// <summary>Whether the spin is paid with a rewarded advert.</summary>
    public bool AsksForAdvert => !isFree && AdsManager.GetInterstitialState() != InterstitialState.PaidAdsReady;

    /// <summary>Whether he can spin, which needs an advert once that is how he pays.</summary>
    public bool CanSpin => !AsksForAdvert || AdsManager.IsRewardReady(ignoreTimer: true);

    protected override WheelKind Kind => WheelKind.Street;

    /// <summary>Whether the hero stands in free play, neither wanted nor in a fight, with nothing else on the screen.</summary>
    private bool IsGoodMoment => !hasBlock && Clock.Scale >= 1 && gameConditionManager.IsPlayerAlive() && !gameConditionManager.IsTutorialActive()
        && !gameConditionManager.IsQuestActive() && !gameConditionManager.PreparingForQuest() && !gameConditionManager.IsLossShown()
        && policeManager.CurrentCriminalStars() == 0 && commonGameView.IsActive() && !panelManager.IsUIHidden()
        && currentActorProcessor.GetCurrentActor().IsOnGround() && !noticeKey.IsInFight && Clock.Now - lastMoved >= StandingSeconds;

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
        if (playerManager.GetPlayerVelocity().Length() >= StandingSpeed) lastMoved = Clock.Now;
        if (Clock.UnscaledNow - lastWheelPlayingTime < (firstGamePlayed ? PeriodForGameWheel : FirstPeriodForGameWheel)) return;
        if (!IsGoodMoment || AdsManager.IsPayUser() || !HasAdvert) return;
        isFree = !firstGamePlayed;
        CloseWheel();
        OpenPanel();
        PreferenceManager.SaveValue(FirstGameOnGameScenePlayed, firstGamePlayed = true);
    }
}
