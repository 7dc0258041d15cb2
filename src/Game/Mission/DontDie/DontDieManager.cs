using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Offers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.DontDie;

/// <summary>Offers to save somebody for an advert. Where there are none, nobody is asked, nor is he in a fight or a chase, which a question would stop.</summary>
[Singleton]
public sealed class DontDieManager : Component, IDontDieManager, ITimeScaleChanger
{
    private const double TimeBetweenAsking = 10, GodModeDefaultTime = 6;
    private const float PlayerVehicleRepairPercent = 0.5f;

    /// <summary>
    /// Real seconds for which the picture stands still before the question covers it, so that one sees what happened, and for which the question then
    /// takes no answer: a key pressed for the fight is none.
    /// </summary>
    private const double TimeToSee = 0.8, TimeToRead = 0.6;

    private readonly Candidate player = new(), mate = new();
    private double askAt = double.PositiveInfinity;

    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IAdvertTact advertTact = null!;

    public bool IsPlayerGodMode() => IsProtected(player);

    public bool IsMateGodMode() => IsProtected(mate);

    public bool TrySavePlayer(Action noAction)
        => remoteConfigManager.GetBoolValue(RemoteConfigParameterName.EnableDontDie) && Offer(player, RestorePlayer, noAction);

    public bool TrySaveMate(Action yesAction, Action noAction) => Offer(mate, yesAction, noAction);

    protected override void OnFrame()
    {
        if (Clock.RealNow < askAt) return;
        askAt = double.PositiveInfinity;
        string question = mate.No == null ? "WatchAdsStayAlive" : player.No == null ? "AdsForTeamMateSaveKey" : "AdsForTeamMateAndPlayerSaveKey";
        // "No" is selected: an advert must not begin by itself.
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("YES", WatchAdvert, false, "NO", () => Decide(false), true, question)
            with { DeafSeconds = TimeToRead });
    }

    private bool IsProtected(Candidate candidate) => Clock.Now - candidate.ProtectedSince < GodModeDefaultTime;

    private bool Offer(Candidate candidate, Action yesAction, Action noAction)
    {
        if (!adsManager.IsRewardReady() || Clock.RealNow - candidate.LastTimeAsked < TimeBetweenAsking) return false;
        // A companion who falls in the same moment is part of the same question.
        if (askAt == double.PositiveInfinity && (advertTact.IsInAction || !advertTact.TryTakeTurn())) return false;
        (candidate.Yes, candidate.No) = (yesAction, noAction);
        (candidate.LastTimeAsked, candidate.ProtectedSince) = (Clock.RealNow, Clock.Now);
        timeScaleManager.Pause(this);
        askAt = Clock.RealNow + TimeToSee;
        return true;
    }

    private void WatchAdvert()
    {
        string placement = mate.No != null ? RewardedAdsPlacements.CureMate : RewardedAdsPlacements.DontDie;
        if (adsManager.IsRewardReady()) adsManager.RunRewardAds(result => Decide(result == AdsResult.Finished), placement);
        else Decide(false);
    }

    private void Decide(bool isSaved)
    {
        // Whoever has just declined for himself is not asked for his companion, who dies with him.
        if (!isSaved) mate.LastTimeAsked = Clock.RealNow;
        mate.Decide(isSaved, Clock.Now);
        player.Decide(isSaved, Clock.Now);
        if (isSaved) videoCoinsManager.CompleteAdsViewing();
        timeScaleManager.Resume(this);
    }

    private void RestorePlayer()
    {
        // Without breath, a diver would drown again at once.
        playerManager.RefreshPlayer();
        playerManager.ApplyGodModeEffect();
        statusEffectManager.RemoveTargetStatusEffects(playerManager.GetPlayerID());
        if (!currentActorProcessor.IsCurrentActorHasVehicle(out var driver)) return;
        driver.RepairVehicle(driver.GetVehicleMaxHP() * PlayerVehicleRepairPercent);
    }

    /// <summary>A hero who may be saved, with the callbacks for either answer.</summary>
    private sealed class Candidate
    {
        public Action? Yes { get; set; }
        public Action? No { get; set; }
        public double LastTimeAsked { get; set; } = double.NegativeInfinity;
        public double ProtectedSince { get; set; } = double.NegativeInfinity;

        public void Decide(bool isSaved, double now)
        {
            var action = isSaved ? Yes : No;
            ProtectedSince = isSaved ? now : double.NegativeInfinity;
            (Yes, No) = (null, null);
            action?.Invoke();
        }
    }
}
