/*
 * Takes one prize at a time through a wheel: it is drawn, shown by a spin, granted, and cleared
 * for the next draw. A derived manager calls OpenPanel, which keeps or draws CurrentReward and
 * hands the view its segments and the prize's index. The view then calls StartWheel,
 * StopFortuneWheel once the wheel rests, and GetReward, which ends in AddReward directly or by way
 * of an advert. PostResolved has to run before these, as it creates the rewarder and the random
 * source.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Casino.Wheels;

/// <summary>The shared logic of both wheels: draws a prize, spins, grants it, and remembers which one-time prizes are gone.</summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public abstract class BaseWheelOfFortuneManager<TWheelView, TRewardView> : Component, IWheelOfFortuneManager, IPostResolved
    where TWheelView : class, IWheelOfFortuneView
    where TRewardView : class, IRewardView
{
    private const int MaxVariants = 3;
    private const float UpdateInterval = 1;

    private readonly List<int> selectedItems = [];
    private readonly SlowUpdateProc slowUpdate;

    [Inject] protected IAdsManager AdsManager = null!;
    [Inject] protected IPreferenceManager PreferenceManager = null!;
    [Inject] protected IDatabaseManager DatabaseManager = null!;
    [Inject] protected IVideoCoinsManager VideoCoinsManager = null!;
    [Inject] protected TWheelView WheelView = null!;
    [Inject] private TRewardView rewardView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private BindoraContext context = null!;

    private Rewarder rewarder = null!;
    private RandomSource random = null!;
    private List<string> hardRewardsGotten = [];
    private bool interstitialShowed, isClaiming;

    protected BaseWheelOfFortuneManager() => slowUpdate = new(SlowUpdate, UpdateInterval);

    /// <summary>The prize of the next or present spin. It is kept until it is granted, so opening the wheel again draws no other.</summary>
    public WheelReward? CurrentReward { get; protected set; }

    protected abstract WheelKind Kind { get; }

    public virtual void PostResolved()
    {
        rewarder = context.InjectDependenciesTo<Rewarder>();
        random = World.RandomFor($"{Kind}Wheel");
        hardRewardsGotten = PreferenceManager.LoadValue(GetHardRewardsGottenKey(), hardRewardsGotten);
    }

    public bool IsRewardReady() => CurrentReward != null && rewarder.CanDouble(CurrentReward) && AdsManager.IsRewardReady(ignoreTimer: true);

    public bool IsInterstitialShowed() => interstitialShowed;

    public virtual void StopFortuneWheel() { }

    public virtual void StartWheel()
    {
        // The wheel enters its running state before the advert is asked for. The view's OnFrame
        // stands still while a modal lies over it, so the spin goes on after the advert.
        WheelView.RunWheel();
        AdsManager.ShowInterstitial(GetInterstitialAdsPlacements());
        interstitialShowed = true;
    }

    public void GetReward(bool doubleReward, string adsPlacement)
    {
        // The flag stays set until AddReward runs, so a second click while the advert plays can't
        // grant the prize twice.
        if (isClaiming || CurrentReward == null) return;
        isClaiming = true;
        if (doubleReward) AdsManager.RunPaid(VideoCoinsManager, adsPlacement, ignoreTimer: true, AddReward);
        else AddReward(false);
    }

    protected abstract string GetHardRewardsGottenKey();

    protected abstract string GetInterstitialAdsPlacements();

    protected abstract void SlowUpdate();

    protected abstract void OnAfterCompleteReward();

    /// <summary>Fills the wheel and opens it at its prize.</summary>
    /// <returns>False where nothing can be won.</returns>
    protected bool OpenPanel()
    {
        interstitialShowed = false;
        var maker = new WheelItemsMaker(DatabaseManager.GetAllInfoByType<WheelReward>().Where(prize => prize.Wheel == Kind), WheelView.GetItemsSize(), random);
        // The maker is built anew at each opening and may arrange other segments, so a kept prize
        // has to be looked up again.
        int id = maker.GetIndexByReward(CurrentReward);
        // A prize is drawn when none is kept, when the kept one is not among the segments, or when
        // it is a one-time item that has been bought since. A consumable prize is kept even if the
        // player owns some. A null reward gives -1 and ends the test before CurrentReward is read.
        if (id < 0 || !CurrentReward!.Consumable && storageManager.IsItemBought(CurrentReward.Reward.RewardName.Name))
        {
            id = maker.ChooseReward(selectedItems, MaxVariants, storageManager.IsItemBought, hardRewardsGotten, out var chosen);
            CurrentReward = chosen;
            if (id < 0) return false;
            selectedItems.Add(id);
        }

        var convertor = context.InjectDependenciesTo<RewardConvertor>();
        WheelView.SetItems(maker.GetItemsUi(reward => convertor.ToRewardItemAlwaysPlural(reward).Icon));
        WheelView.Open(id);
        return true;
    }

    protected override void OnFrame() => slowUpdate.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    private void AddReward(bool hasDouble)
    {
        // The prize is taken out of CurrentReward first, because OnAfterCompleteReward may open
        // the wheel again, and OpenPanel would then keep the prize that was just granted.
        var prize = CurrentReward!;
        (CurrentReward, isClaiming) = (null, false);
        var given = rewarder.GetRewardsList(prize, hasDouble);
        // This has to come before OnAfterCompleteReward: a draw made there reads the list, and a
        // consumable hard prize that is missing from it would be chosen again.
        if (prize is WheelHardReward hard && !hardRewardsGotten.Contains(hard.RewardID))
        {
            hardRewardsGotten.Add(hard.RewardID);
            PreferenceManager.SaveValue(GetHardRewardsGottenKey(), hardRewardsGotten);
        }

        OnAfterCompleteReward();
        PreferenceManager.EmergencySave();
        rewardView.Open(given);
    }
}
