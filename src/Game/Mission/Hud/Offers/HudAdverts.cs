using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Hud.Offers;

/// <summary>The HUD's offers for a rewarded advert: the bribe, a kit, stamina and gems. Nothing pauses before the player accepts.</summary>
internal sealed class HudAdverts(Clock clock) : ISubBean, IPostInject, ITimeScaleChanger
{
    private const float AdsCheckPeriod = 1, OfferSeconds = 8;
    private const string BribeForAds = "BribeForAds", MedKitForAds = "RepairKitForAds", AddStaminaForAds = "AddStaminaForAds";

    private readonly TimeUnScaledTimer check = new(clock, AdsCheckPeriod);
    private readonly NoticeOffer aidKit = Offer("medkit", "A free kit", OfferRank.Urgent);
    private readonly NoticeOffer stamina = Offer("stamina", "Out of breath", OfferRank.Useful, isDiscreet: true);

    [Inject] private BindoraContext context = null!;
    [Inject] private ICommonGameView view = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IAdvertTact tact = null!;

    private FreeGemNotifier gemNotification = null!;
    private bool isFreeGemBtnActive, isBribeOffered, isAsking;

    public void PostInject()
    {
        gemNotification = context.InjectDependenciesTo(new FreeGemNotifier(clock, tact));
    }

    public void AskForBribe() => Ask(BribeForAds, RewardedAdsPlacements.Bribe, () => policeManager.ResetCriminalPoints(true, true), null, ignoreTimer: true);

    /// <summary>The player has asked for a kit that he lacks. In action nothing is offered, which counts as refused.</summary>
    public void OfferAidKit(Action watched, Action? refused)
    {
        if (!tact.IsCalm)
        {
            refused?.Invoke();
            return;
        }
        aidKit.Accept = () => Ask(MedKitForAds, RewardedAdsPlacements.AidKit, watched, refused);
        noticeKey.Offer(aidKit);
    }

    public void OfferStamina(Action watched)
    {
        // Its key skips lessons there.
        if (gameConditionManager.IsTutorialActive() || !tact.TryOffer()) return;
        stamina.Accept = () => Ask(AddStaminaForAds, RewardedAdsPlacements.Stamina, watched, null);
        noticeKey.Offer(stamina);
    }

    /// <summary>Called once a frame.</summary>
    public void Process()
    {
        // A dialog that is closed by code runs neither answer.
        if (isAsking && !yesNoView.IsActive()) Resume();
        gemNotification.Process();
        if (timeScaleManager.IsPause() || !check.IsTimeToAction()) return;

        check.ResetTime();
        bool isRewardReady = adsManager.IsRewardReady() && !gameConditionManager.IsTutorialActive();
        if (isRewardReady != isFreeGemBtnActive) gemNotification.OnRewardChangeStatus(isFreeGemBtnActive = isRewardReady);
        view.ToggleFreeGemsButton(isRewardReady);

        bool hasStars = policeManager.CurrentCriminalStars() >= 1, isWanted = hasStars && !gameConditionManager.IsPlayerInCriminalArea();
        // It says how to get away without an advert, which a newcomer needs most.
        if (isWanted && !gameConditionManager.IsTutorialActive()) view.ActivateTip(TipType.BribePolice);
        // He has to shake them off first, and does so again whenever they find him. Whoever breaks off the advert can have it again at once.
        bool canBribe = isWanted && tact.IsCalm && (isBribeOffered ? adsManager.IsRewardReady(ignoreTimer: true) : isRewardReady);
        isBribeOffered = hasStars && (isBribeOffered || (canBribe && tact.TryTakeTurn()));
        view.TogglePoliceBribeButton(isBribeOffered && canBribe);
    }

    private static NoticeOffer Offer(string icon, string titleKey, OfferRank rank, bool isDiscreet = false) => new()
    {
        Icon = icon, TitleKey = titleKey, AnswerKey = "Watch an advert", IsAdvert = true, IsDiscreet = isDiscreet, Rank = rank, Seconds = OfferSeconds,
        Accept = () => { },
    };

    private void Ask(string question, string placement, Action watched, Action? refused, bool ignoreTimer = false)
    {
        isAsking = true;
        timeScaleManager.Pause(this);
        // "No" is selected: an advert must not begin by itself.
        yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("YES", () =>
        {
            Resume();
            if (adsManager.IsRewardReady(ignoreTimer)) adsManager.RunPaid(videoCoinsManager, placement, ignoreTimer, Pay);
        }, false, "NO", () =>
        {
            Resume();
            refused?.Invoke();
        }, true, question));

        void Pay(bool isWatched)
        {
            if (isWatched) watched();
        }
    }

    private void Resume()
    {
        isAsking = false;
        timeScaleManager.Resume(this);
    }
}
