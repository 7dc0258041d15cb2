/*
 * Offers one timed purchase in a dialog that pauses the game. The first resurrection event asks
 * the store for an offer, and ShowIAP opens the dialog with it. While it is open, a slow timer
 * redraws the tile and closes the dialog once the offer expires. Refusal, purchase and expiry all
 * go through Close, which lets time run again.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Offers;

/// <summary>The store's timed offer, shown when the hero gets up for the first time in a mission.</summary>
public interface ILimitedOfferView : IView
{
    void ShowIAP(IAPInfo info);
}

public sealed class LimitedOfferView : BannerView, ILimitedOfferView, ITimeScaleChanger
{
    private const float TimerRepaintPeriod = 0.5f;

    private readonly SlowUpdateProc timerSlowUpdate;

    [Inject] private BindoraContext context = null!;
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ITimeManager timeManager = null!;

    private IAPViewItem tile = null!;
    private IAPInfo info = null!;
    private bool hasAsked;

    /// <summary>
    /// Created here because a field initializer cannot refer to the instance method TimerRepaint.
    /// </summary>
    public LimitedOfferView() => timerSlowUpdate = new(TimerRepaint, TimerRepaintPeriod);

    /// <summary>
    /// Built on first use, since the context is injected only after construction.
    /// </summary>
    private ProductFaces Faces => field ??= context.InjectDependenciesTo<ProductFaces>();

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("LimitedOffer", 560);
        var view = cover.Add(new LimitedOfferView());
        view.tile = IAPViewItem.AddTo(banner, "Offer", view.OnBuyClicked);
        Sewing.AreaOf(view.tile).Size = new(0, IAPViewItem.Height);

        // He may still be pressing buttons from the fight, and none of them should buy anything.
        cover.Add(new FocusScope { First = banner.AddAnswers().AddButton("Leave", "NO", view.Close, isOnCloth: true) });
    }

    public override void PostResolved()
    {
        base.PostResolved();
        playerManager.AddListener<PlayerResurrectEvent>(_ => OnPlayerResurrect(), EventContextType.Scene);
    }

    public void ShowIAP(IAPInfo info)
    {
        // Set before the tick below, because TimerRepaint reads it.
        this.info = info;
        Open();
        timeScaleManager.Pause(this);
        // Paints at once instead of up to half a second later. It comes after Pause because an
        // offer that has already expired closes right here, and its Resume must follow the Pause.
        timerSlowUpdate.CallTick(resetTimer: true);
    }

    public override void Close()
    {
        base.Close();
        timeScaleManager.Resume(this);
    }

    /// <summary>
    /// Unscaled time keeps the timer running while the game is paused.
    /// </summary>
    protected override void OnFrame() => timerSlowUpdate.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    private void OnPlayerResurrect()
    {
        if (hasAsked) return;
        // Set before the checks, so the first resurrection uses up the only chance even if the
        // store has nothing to offer.
        hasAsked = true;
        if (iapManager.HasProducts && iapManager.GetLimitedOfferIAP() is { } offer) ShowIAP(offer);
    }

    private void TimerRepaint()
    {
        if (info.ExpireTime < timeManager.GetCurrentDateTime()) Close();
        else tile.Shown = Faces.Of(info, heap: 1);
    }

    private void OnBuyClicked()
    {
        // Closes first, so the game does not stay paused while the store works on the purchase.
        Close();
        iapManager.Buy(info.Id, result =>
        {
            // The result may arrive after this view is gone, or without rewards; in both cases no
            // reward view opens.
            if (result.RewardList == null || !IsAlive) return;
            List<RewardItem> items = [];
            storageManager.GetUIRewardItems(result.RewardList, items);
            gameRewardView.Open(items);
        });
    }
}
