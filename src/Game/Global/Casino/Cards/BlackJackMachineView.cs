/*
 * Shows the blackjack table and passes the player's buttons on to the machine, which owns the hand
 * and its timing. Deal takes the bet through BeginRound and starts the machine. From then on the
 * machine calls back through IBlackJackMachineView, for each dealt card and to unlock or hide the
 * buttons. ShowResult or ShowTie brings up the new round button, and NewRound clears the table so
 * that a bet can be chosen again.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Cards;

public sealed class BlackJackMachineView : GambleView, IBlackJackMachineView
{
    private const string BlackJackHelpViewedKey = "BlackJackHelpViewed";

    private BlackJackSeat dealer = null!, player = null!;
    private PushButton takeButton = null!, stopPlayerTakingButton = null!, newRoundButton = null!;

    protected override string HelpViewedKey => BlackJackHelpViewedKey;

    /// <summary>The bet can't be changed while a finished hand still lies on the table.</summary>
    protected override bool ChoosesBet => base.ChoosesBet && !newRoundButton.Object.IsActive;

    private BlackJackMachine Machine => (BlackJackMachine)Game;

    public static void AddTo(SceneObject screens)
    {
        var (view, machine) = (new BlackJackMachineView(), new BlackJackMachine());
        var felt = view.Build(screens, machine, "Deal", view.Deal);
        view.takeButton = view.AddRoundButton("Take", machine.PlayerTakeOneCard, Weight.Main);
        view.stopPlayerTakingButton = view.AddRoundButton("Stand", machine.StopPlayerTaking);
        view.newRoundButton = view.AddRoundButton("NewRound", view.NewRound, Weight.Main);
        view.newRoundButton.Object.IsActive = false;
        view.dealer = BlackJackSeat.AddTo(felt, "Casino/Dealer", top: 36);
        view.player = BlackJackSeat.AddTo(felt, "Casino/You", top: 316);
    }

    public void Deal()
    {
        // If the round is refused, nothing is taken or dealt, as the stake is only taken in
        // MakeABet.
        if (!BeginRound()) return;
        takeButton.Object.IsActive = stopPlayerTakingButton.Object.IsActive = true;
        // Visible but locked: the machine accepts neither move until the dealer has a card, and
        // unlocks both after dealing it.
        SetPlayerButtons(false);
        Machine.MakeABet();
    }

    public void NewRound()
    {
        ClearResult();
        // Hides the new round button, which holds ChoosesBet at false, so it runs before the bet
        // gets the focus.
        ClearTable();
        InteractButtons();
        FocusBet();
    }

    public void SetCardsForPlayer(IReadOnlyList<Card> cards, bool isDealer, int total)
    {
        (isDealer ? dealer : player).Show(cards, total);
        SoundManager.PlayOneShotUI(CasinoSounds.CardTouch);
    }

    public void SetPlayerButtons(bool isInteractable)
    {
        takeButton.IsInteractable = stopPlayerTakingButton.IsInteractable = isInteractable;
        takeButton.TakeFocus();
    }

    public void DisablePlayerButtons() => takeButton.Object.IsActive = stopPlayerTakingButton.Object.IsActive = false;

    public override void ShowResult(int prize)
    {
        newRoundButton.Object.IsActive = true;
        base.ShowResult(prize);
        newRoundButton.TakeFocus();
    }

    public void ShowTie()
    {
        newRoundButton.Object.IsActive = true;
        ShowDraw();
        // The numbers 0, 1 and 2 are places in GetPayLines; the machine passes 0 for a natural and
        // 1 for other wins, so the order there must stay.
        HighlightCombination(2);
        newRoundButton.TakeFocus();
    }

    /// <summary>
    /// BetValue drops the fraction before the doubling: a bet of 5 gives 7 and shows 14 for a
    /// natural, just as the machine pays.
    /// </summary>
    protected override IReadOnlyList<PayLine> GetPayLines(int bet) =>
    [
        new(LocalizationManager.Translate("Hand/Natural"), 2 * BlackJackMachine.BetValue(bet, isNatural: true)),
        new(LocalizationManager.Translate("Hand/Nearer"), 2 * bet),
        new(LocalizationManager.Translate("Casino/Drawn"), bet),
    ];

    protected override void ClearTable()
    {
        dealer.Show([], 0);
        player.Show([], 0);
        newRoundButton.Object.IsActive = false;
    }

    protected override void FinishRound() => Machine.Finish();
}
