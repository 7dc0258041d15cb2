/*
 * Builds the common screen of the table games and guards the course of a round. Build creates the
 * scene once, and TableGame.StartGambling later resets the bet and opens the screen. A derived
 * view calls BeginRound, which sets isPlaying and swaps the bet buttons for those of the round.
 * ShowResult or ShowDraw ends it through EndRound, which undoes this. BetManager holds the chosen
 * stake and calls back InteractButtons and HighlightBets whenever it changes.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>
/// The base of the table games' screens: pay table, stakes, buttons, result and help. During a round the way back is closed, so that no key loses a
/// stake.
/// </summary>
public abstract class GambleView : BaseView, ICurrentGambleView, IBackButtonListener
{
    private const string NotEnoughKey = "Casino/NotEnough";

    /// <summary>Size of the table beside the pay table.</summary>
    protected static readonly Vector2 FeltSize = new(1264, 690);

    /// <summary>
    /// The table ends at 140 + 690 = 830, which leaves 42 above the buttons at 872.
    /// </summary>
    private const float TableTop = 140, PayWidth = 520, ButtonsTop = 872, MostLineHeight = 96, LineGap = 6;

    [Inject] protected IBetManager BetManager = null!;
    [Inject] protected ISoundManager SoundManager = null!;
    [Inject] protected ILocalizationManager LocalizationManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IMessageView messageView = null!;
    [Inject] private IGamblesView gamblesView = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private SceneObject stage = null!, corner = null!, betButtons = null!, addMoney = null!;
    /// <summary>
    /// Null for a game without a HelpViewedKey; SetHelpPanel then does nothing.
    /// </summary>
    private SceneObject? helpPanel;
    private PushButton stepButton = null!, maxButton = null!, playButton = null!, adsButton = null!;
    private Rows<BetHighlighter> betLamps = null!;
    private Rows<CombinationHighlighter> combinationLamps = null!;
    private TextViewGambleResult result = null!;
    private WinEffect winEffect = null!;
    private LocalizedHints hints = null!;
    /// <summary>
    /// The choice text shown last, kept so that FollowChoice can tell whether the hints are out of
    /// date.
    /// </summary>
    private string hinted = "";
    /// <summary>
    /// Set in BeginRound and cleared in EndRound. While it is true, the back button is refused and
    /// Close has to finish the round.
    /// </summary>
    private bool isPlaying;

    /// <summary>
    /// Looked up at first use, so it must not be read before Build has put the game on the same
    /// object.
    /// </summary>
    protected TableGame Game => field ??= Object.Get<TableGame>();

    /// <summary>The row of buttons for a running round.</summary>
    protected SceneObject RoundButtons { get; private set; } = null!;

    /// <summary>Key of the saved flag that the rules were read; null for a game that needs no help.</summary>
    protected virtual string? HelpViewedKey => null;

    protected virtual string BetSound => CasinoSounds.CardBet;

    /// <summary>Whether the bet buttons are shown, and not those of a round.</summary>
    protected virtual bool ChoosesBet => !isPlaying;

    /// <summary>What the key for choosing does right now.</summary>
    protected virtual string ChoiceKey => Hint.Choose.Does;

    public override void PostResolved()
    {
        base.PostResolved();
        storageManager.AddListener<StorageChangeCountEvent>(change =>
        {
            // A new balance can change which stakes are affordable. A closed screen skips this,
            // since BetManager may by then serve another table.
            if (IsOpened && change.ItemId == Game.CurrencyType) InteractButtons();
        }, EventContextType.Global);
    }

    public override void Open()
    {
        base.Open();
        // Inactive purses are included, as an earlier opening may have switched off the one that
        // is needed now.
        foreach (var purse in corner.AllBelow<AmountDisplay>(withInactive: true)) purse.Object.IsActive = purse.Type == Game.CurrencyType;
        addMoney.IsActive = iapView.HasProducts;
        adsManager.ToggleBanner(false);
        ClearResult();
        ClearTable();
        InteractButtons();
        // Focus goes to the stake first; if the help panel opens on the next line, it takes the
        // focus over.
        stepButton.TakeFocus();
        SetHelpPanel(HelpViewedKey is { } key && !preferenceManager.LoadValue(key, false));
    }

    public override void Close()
    {
        // Whatever takes the screen away in the middle of a round must not take the stake with it.
        if (isPlaying) FinishRound();
        // Comes after FinishRound, because a win paid there starts the effect.
        winEffect.Stop();
        base.Close();
        adsManager.ToggleBanner(true);
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        // The help panel goes first, then a running round refuses, and otherwise the game returns
        // to where it was started.
        if (helpPanel is { IsActive: true }) CloseHowToPlay();
        else if (isPlaying) SoundManager.PlayOneShotUI(SoundType.Refused);
        else Game.Return(gamblesView, canvasManager);
    }

    public void InteractButtons()
    {
        // 0 means that no stake is affordable, which disables the step button below.
        int next = BetManager.GetNextBetValue();
        // Beside a chosen chip it names another one.
        stepButton.Caption = BetManager.GetCurrentBetValue() > 0 ? LocalizationManager.Translate(new("Casino/ChangeBet"), [next])
            : $"{LocalizationManager.Translate("Casino/Bet")} {next}";
        (stepButton.IsInteractable, maxButton.IsInteractable, playButton.IsInteractable)
            = (next > 0, BetManager.GetMaxBetValue() > 0, BetManager.GetCurrentBetValue() > 0);
        (betButtons.IsActive, RoundButtons.IsActive, corner.IsActive) = (ChoosesBet, !ChoosesBet, !isPlaying);
        ShowHints();
    }

    public void HighlightBets(int index)
    {
        int[] bets = Game.Table.Bets;
        betLamps.Show(bets, (lamp, bet, place) => lamp.HighlightBet(bet, place == index));
        // With no stake chosen the index is -1, and the table shows the prizes of the lowest
        // stake.
        var lines = GetPayLines(bets[Math.Max(0, index)]);
        // Shares the height among the rows and the gaps between them. Ten rows get 696 / 10 - 6 =
        // 63.6 each; six would get 110 and are held to 96.
        float height = Math.Min(MostLineHeight, (FeltSize.Y + LineGap) / lines.Count - LineGap);
        combinationLamps.Show(lines, (lamp, line, _) => lamp.Show(line, height));
        // Prizes of a new stake make the last win's highlight outdated.
        HighlightCombination(-1);
    }

    public void HighlightCombination(int index)
    {
        for (int i = 0; i < combinationLamps.Count; i++) combinationLamps[i].HighlightWinCombination(i == index);
    }

    public void ToggleAdsButton(bool show) => adsButton.Object.IsActive = show;

    public virtual void ShowResult(int prize)
    {
        // A prize equal to the stake is money returned, so it has neither effect nor sound. With a
        // stake of 50, a prize of 50 is a return, 100 a win and 0 a loss.
        if (prize > 0 && prize == Game.Stake)
        {
            result.Return(LocalizationManager.Translate("Casino/BetBack"), prize);
            EndRound();
            return;
        }
        if (prize > 0)
        {
            result.Win(LocalizationManager.Translate("Casino/Won"), prize);
            winEffect.Play();
        }
        else result.Lose(LocalizationManager.Translate("Casino/Lost"));

        SoundManager.PlayOneShotUI(prize > 0 ? CasinoSounds.CoinWin : CasinoSounds.Wrong);
        EndRound();
    }

    public void MakeStepBet() => MakeBet(BetManager.GetNextBetValue());

    public void MakeMaxBet() => MakeBet(BetManager.GetMaxBetValue());

    public void AddMoney()
    {
        // Opens the shop if it has something to sell, and otherwise just says that the money is
        // short.
        if (iapView.HasProducts) iapView.Open(IAPViewTab.Credits);
        else messageView.OpenWithMessage(LocalizationManager.Translate(NotEnoughKey));
    }

    public void SetHelpPanel(bool isShown)
    {
        if (helpPanel == null) return;
        helpPanel.IsActive = isShown;
        // Keeps the focus off the buttons behind the panel. The panel hangs on the screen and not
        // on the stage, so its own button still works.
        stage.Get<Group>().IsInteractable = !isShown;
        if (!isShown) return;
        helpPanel.FindBelow<Motions>()!.Play("Drop");
        helpPanel.FindBelow<PushButton>()!.TakeFocus();
    }

    public void CloseHowToPlay()
    {
        // Has to come before FocusBet, which asks whether the play button is usable, and it is not
        // while the stage is blocked.
        SetHelpPanel(false);
        // The key can't be null here, since the panel is built just for games that have one. Open
        // reads the flag and won't show the rules unasked again.
        preferenceManager.SaveValue(HelpViewedKey!, true);
        FocusBet();
    }

    /// <summary>Rows of the pay table at a stake.</summary>
    protected abstract IReadOnlyList<PayLine> GetPayLines(int bet);

    /// <summary>Resets the table.</summary>
    protected abstract void ClearTable();

    /// <summary>Plays the running round to its end at once, with the player's cards or dice as they are.</summary>
    protected abstract void FinishRound();

    /// <summary>Whether the player can afford the bet; if not, he is told.</summary>
    protected bool CheckFunds()
    {
        // The bet stays chosen after a round, so the balance may no longer cover it: 70 less a
        // lost stake of 50 leaves 20, with 50 still selected.
        if (storageManager.GetItemCount(Game.CurrencyType) >= BetManager.GetCurrentBetValue()) return true;
        AddMoney();
        return false;
    }

    /// <summary>Starts a round and blocks the screen, if a bet is chosen and the player can afford it.</summary>
    protected bool BeginRound()
    {
        // A press during a round ends at the first test, and funds are checked only for a chosen
        // bet, so that the shop does not open needlessly.
        if (isPlaying || BetManager.GetCurrentBetValue() == 0 || !CheckFunds()) return false;
        // Set before InteractButtons, which reads it to swap the rows of buttons. No money moves
        // here: the caller takes the stake and must see to it that the round reaches ShowResult or
        // ShowDraw, or the screen stays blocked.
        isPlaying = true;
        ClearResult();
        InteractButtons();
        return true;
    }

    /// <summary>
    /// Ends the round without a payout; any money due is the caller's business.
    /// </summary>
    protected void ShowDraw()
    {
        result.Draw(LocalizationManager.Translate("Casino/Drawn"));
        EndRound();
    }

    protected void ClearResult()
    {
        result.Object.IsActive = false;
        winEffect.Stop();
        ToggleAdsButton(false);
        HighlightCombination(-1);
    }

    /// <summary>
    /// After a round the bet is still chosen, so play gets the focus; on a fresh table no bet is
    /// chosen and the stake button gets it.
    /// </summary>
    protected void FocusBet() => (playButton.IsUsable ? playButton : stepButton).TakeFocus();

    /// <summary>
    /// Call it after Build, which creates the row that the button goes into.
    /// </summary>
    protected PushButton AddRoundButton(string name, Action click, Weight weight = Weight.Plain) => AddWideButton(RoundButtons, name, click, weight);

    /// <returns>The felt, on which the game lays out its pieces.</returns>
    protected SceneObject Build(SceneObject screens, TableGame game, string playName, Action play)
    {
        var type = game.GetGambleType();
        var screen = screens.AddScreen(type.ToString());
        // Game and view share one object, because each finds the other there through Object.Get.
        screen.Add(game);
        screen.Add(this);
        stage = screen.AddStage(type.TitleKey());
        corner = stage.AddCorner();
        corner.AddPurse(CurrencyInfo.Money);
        corner.AddPurse(CurrencyInfo.Gems);
        addMoney = corner.AddIconButton("AddMoney", "", "plus", AddMoney).Object;

        var payTable = stage.AddColumn("PayTable", LineGap).Place(Spot.UpperLeft, Metrics.Margin, TableTop, PayWidth, FeltSize.Y).Object;
        combinationLamps = new(payTable, CombinationHighlighter.Template);
        betLamps = new(stage.AddLine("Stakes", spacing: 10).Place(Spot.UpperLeft, Metrics.Margin, ButtonsTop - 16, PayWidth, 96).Object,
            BetHighlighter.Template);
        var felt = stage.AddArea("Felt").Place(Spot.UpperRight, Metrics.Margin, TableTop, FeltSize.X, FeltSize.Y).Object;
        felt.Add(new Felt());
        var pieces = felt.AddArea("Pieces").Fill().Object;
        var outcome = felt.AddLine("Outcome", spacing: 24, gather: 0.5f, align: 0.5f).Place(Spot.Lower, 0, 22, FeltSize.X, 72).Object;
        result = TextViewGambleResult.AddTo(outcome);
        adsButton = outcome.AddDoubleButton(game.DoubleRewardClick);
        winEffect = felt.AddArea("Win").Place(Spot.Lower, 0, 60, 0, 0).Object.Add(new WinEffect());

        betButtons = AddButtons("BetButtons");
        // The empty key leaves the caption to InteractButtons, which writes the next stake into
        // it.
        stepButton = AddWideButton(betButtons, "Step", MakeStepBet, Weight.Plain, key: "");
        maxButton = AddWideButton(betButtons, "Max", MakeMaxBet, Weight.Plain);
        playButton = AddWideButton(betButtons, playName, play, Weight.Main);
        RoundButtons = AddButtons("RoundButtons");
        hints = screen.AddHints().Object.Get<LocalizedHints>();
        if (HelpViewedKey != null) AddHelp(screen, type);
        screen.Add(new FocusScope { First = playButton });
        return pieces;

        SceneObject AddButtons(string name)
            => stage.AddLine(name, spacing: 32, gather: 0.5f).Place(Spot.UpperRight, Metrics.Margin, ButtonsTop, FeltSize.X, Metrics.ButtonHeight).Object;
    }

    private static PushButton AddWideButton(SceneObject line, string name, Action click, Weight weight, string? key = null)
    {
        // Without a key the name supplies it: "Max" becomes "Casino/Max".
        var button = line.AddButton(name, key ?? "Casino/" + name, click, weight);
        button.Area.Size = new(380, Metrics.ButtonHeight);
        return button;
    }

    /// <summary>Call it each frame where the key for choosing does this and that.</summary>
    protected void FollowChoice()
    {
        // Cheap enough for each frame, as the hints are rebuilt only when the text differs.
        if (hinted != ChoiceKey) ShowHints();
    }

    private void AddHelp(SceneObject screen, GambleType type)
    {
        corner.AddIconButton("Help", "", "info", () => SetHelpPanel(true));
        helpPanel = screen.AddBackdrop("HowToPlay", BackdropKind.Veil, thickness: 0.7f).Fill().Object;
        helpPanel.IsActive = false;
        var banner = helpPanel.AddBackdrop("Banner", BackdropKind.Banner).Place(Spot.Upper, 0, 0, 940, 0).Fit(width: false).Object;
        banner.Add(new Stack { Spacing = 28, Padding = new(72, 84, 72, 104) });
        banner.Add(new Motions()).With("Drop", Moves.Dropped);
        banner.AddLabel("Title", "Casino/HowToPlay", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        banner.AddLabel("Rules", "About " + type.TitleKey(), Letters.Body, Palette.Ink, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddLine("Answers", gather: 0.5f);
        answers.Size = new(0, Metrics.ButtonHeight);
        answers.Object.AddButton("Ok", "OK", CloseHowToPlay, Weight.Main, isOnCloth: true);
    }

    private void ShowHints()
    {
        hinted = ChoiceKey;
        var choose = Hint.Choose with { Does = hinted };
        // Back is not offered during a round, when it would be refused.
        hints.Hints = isPlaying ? [choose] : [choose, Hint.Back];
    }

    private void MakeBet(int value)
    {
        // Read before the stake is set, since that call changes the value.
        bool isFirst = BetManager.GetCurrentBetValue() == 0;
        SoundManager.PlayOneShotUI(BetSound);
        BetManager.SetCurrentBetByValue(value);
        // The next press plays. Whoever goes back to the stake means to raise it.
        if (isFirst) World.Interface.Focus.LeadTo(playButton);
    }

    private void EndRound()
    {
        // The order matters: InteractButtons needs the cleared flag to bring back the bet buttons,
        // and FocusBet needs those buttons usable.
        isPlaying = false;
        InteractButtons();
        FocusBet();
    }

    /// <summary>The table's surface.</summary>
    private sealed class Felt : Visual
    {
        public override void Paint(IPaper paper, Vector2 size) => paper.Plate(Vector2.Zero, size, Palette.InkRaised, Metrics.SheetCut * 2);
    }
}
