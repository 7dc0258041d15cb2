/*
 * Connects a table game to its record, the player's balance, the shared bet manager and the
 * screen. StartGambling prepares the stakes and opens the screen; during a round a derived game
 * calls TakeStake and later Pay, which hands the prize to the screen. A prize can then be doubled
 * once by watching an advert.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The base of the four table games: their record, stakes and payouts.</summary>
[PostResolveDependency(typeof(IDatabaseManager))]
public abstract class TableGame : Component, IGamble, IPostResolved
{
    [Inject] protected IDatabaseManager DatabaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IBetManager betManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;

    private bool isStartedFromGamblesView;
    /// <summary>
    /// The prize that can still be doubled; 0 once it is claimed or a new stake is taken.
    /// </summary>
    private int currentPrize;

    public GambleTableInfo Table { get; private set; } = null!;
    public string CurrencyType => Table.CurrencyType.Name;

    /// <summary>The bet of the present round, or of the last one.</summary>
    public int Stake { get; private set; }

    protected RandomSource Random { get; private set; } = null!;

    /// <summary>The game's screen, on the same object.</summary>
    protected ICurrentGambleView Screen => field ??= Object.Get<GambleView>();

    public virtual void PostResolved()
    {
        Table = DatabaseManager.GetInfo<GambleTableInfo>(GetGambleType().TitleKey());
        Random = World.RandomFor(Table.GetName());
    }

    public abstract GambleType GetGambleType();

    public bool GetStartFromGambleParameter() => isStartedFromGamblesView;

    public void SetStartFromGambleParameter(bool status) => isStartedFromGamblesView = status;

    public void StartGambling(bool startedFromGamblesView)
    {
        isStartedFromGamblesView = startedFromGamblesView;
        // Init must precede ResetBet, which notifies the view given here, and both must precede
        // Open, which reads the stakes for its buttons.
        betManager.Init(this, Table.Bets, Screen);
        betManager.ResetBet();
        Screen.Open();
    }

    public void DoubleRewardClick()
    {
        Screen.ToggleAdsButton(false);
        int prize = currentPrize;
        // Cleared before the advert runs, so another click finds 0 and pays nothing.
        currentPrize = 0;
        if (prize == 0 || !adsManager.IsRewardReady()) return;
        adsManager.RunPaid(videoCoinsManager, RewardedAdsPlacements.DblCasino, ignoreTimer: false, isWatched =>
        {
            if (!isWatched) return;
            // Pay has already given the prize once, so this adds the second half: 200 earlier and
            // 200 now, shown as 400. The money is paid even if the screen has closed meanwhile.
            ChangeMoney(prize);
            if (Screen.IsActive()) Screen.ShowResult(prize * 2);
        });
    }

    /// <summary>Takes the selected bet, for a new round or as a raise.</summary>
    protected void TakeStake()
    {
        (Stake, currentPrize) = (betManager.GetCurrentBetValue(), 0);
        // A raise calls this again, and the selected bet is then taken a second time.
        ChangeMoney(-Stake);
    }

    /// <summary>Pays a prize, offers to double it and shows the result; 0 is a loss.</summary>
    protected void Pay(int prize)
    {
        ChangeMoney(currentPrize = prize);
        betManager.LostInARow = prize > 0 ? 0 : betManager.LostInARow + 1;
        Screen.ToggleAdsButton(prize > 0 && adsManager.IsRewardReady());
        // Comes last, since it ends the round on the screen.
        Screen.ShowResult(prize);
    }

    protected void ChangeMoney(int amount) => storageManager.ChangeItemCount(CurrencyType, amount, forceSave: true);
}
