/*
 * Plays a hand of video poker as a sequence of moves: Bet, Dealing, Holding, Drawing, Revealing
 * and back to Bet. Deal takes the stake and lays five cards face down, OnFrame turns them after a
 * wait, and the player marks what to hold. Draw replaces the rest, and Reveal has the machine
 * judge and pay the hand. Go changes the move, restarts its clock and sets which controls work, so
 * timed steps should pass through it.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Sound.Controls;

namespace Halyard.Game.Global.Casino.Cards;

public sealed class PokerMachineView : GambleView
{
    private enum Move { Bet, Dealing, Holding, Drawing, Revealing }

    private const string PokerHelpViewedKey = "PokerHelpViewed";
    private const int HandSize = 5;

    /// <summary>Seconds until dealt cards turn over, between two cards, and from the last turn to the result.</summary>
    private const float TimeToStopWaiting = 1, Stagger = 0.09f, RevealTime = 0.55f;
    private const float Step = 236;

    private readonly List<InteractableCard> cards = [];

    /// <summary>
    /// The whole shuffled deck of the hand: cards 0 to 4 are dealt first, and 5 to 9 wait as
    /// replacements for the same places.
    /// </summary>
    private List<Card> randomCards = [];
    private PushButton drawButton = null!;
    private Group hand = null!;
    private Label advice = null!;
    private Move move;
    private float time;

    protected override string HelpViewedKey => PokerHelpViewedKey;

    private PokerMachine Machine => (PokerMachine)Game;

    public static void AddTo(SceneObject screens)
    {
        var view = new PokerMachineView();
        var felt = view.Build(screens, new PokerMachine(), "Deal", view.Deal);
        view.drawButton = view.AddRoundButton("Draw", view.Draw, Weight.Main);
        view.hand = felt.Add(new Group());
        view.advice = felt.AddLabel("Advice", "Casino/ChooseCards", Letters.Lead, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.advice).Place(Spot.Upper, 0, 60, FeltSize.X - 80, 48);
        for (int i = 0; i < HandSize; i++)
        {
            var place = felt.AddArea($"Card{i + 1}").Place(Spot.Middle, (i - 2) * Step, -24, 210, 294).Object;
            var card = place.Add(new InteractableCard());
            place.Add(new PushButton()).Click += card.SetSelected;
            place.Add(new ButtonClickSound { Sound = CasinoSounds.CardTouch });
            view.cards.Add(card);
        }
    }

    public void Deal()
    {
        if (!BeginRound()) return;
        randomCards = Machine.MakeABet();
        for (int i = 0; i < HandSize; i++) Lay(i, randomCards[i]);
        SoundManager.PlayOneShotUI(CasinoSounds.CardTouch);
        Go(Move.Dealing);
    }

    public void Draw()
    {
        if (move != Move.Holding) return;
        // With places 0 and 3 held, places 1, 2 and 4 get cards 6, 7 and 9; no card can come up
        // twice.
        for (int i = 0; i < HandSize; i++)
            if (!cards[i].IsSelected()) Lay(i, randomCards[i + HandSize]);
        SoundManager.PlayOneShotUI(CasinoSounds.CardTouch);
        Go(Move.Drawing);
    }

    protected override IReadOnlyList<PayLine> GetPayLines(int bet) => [.. Machine.CardCombinationManager.WinCombinations
        .Select(line => new PayLine(LocalizationManager.Translate($"Hand/{line.CardCombination}"), line.GetPrize(bet, Machine.Table.Bets)))];

    protected override void ClearTable()
    {
        for (int i = 0; i < HandSize; i++)
        {
            cards[i].HeldText = LocalizationManager.Translate("Casino/Held");
            // The ace is only a filler: Deal lays it face down and nothing turns cards during Bet.
            // It also removes the held marks of the last hand.
            Lay(i, new(Suits.Spades, Card.Ace));
        }

        Go(Move.Bet);
    }

    protected override void FinishRound()
    {
        if (move is Move.Dealing or Move.Holding)
        {
            // Draw works only from Holding, so a hand still being dealt is moved there first. No
            // card is held yet at that point, so all five are replaced.
            move = Move.Holding;
            Draw();
        }

        Reveal();
    }

    protected override void OnFrame()
    {
        if (move is Move.Bet or Move.Holding) return;
        time += Clock.UnscaledDelta;
        // Both waits outlast the animations. The last card has slid in after 0.36 + 0.3 seconds,
        // before the turn at 1, and has turned after about 0.25 + 0.24, before the result at 0.55.
        if (time < (move == Move.Revealing ? RevealTime : TimeToStopWaiting)) return;
        if (move == Move.Revealing)
        {
            Reveal();
            return;
        }

        // Held cards already lie face up, so this turns only the new ones.
        for (int i = 0; i < HandSize; i++) cards[i].SetBacksideActive(false, i * Stagger * 0.7f);
        SoundManager.PlayOneShotUI(CasinoSounds.CardTouch);
        Go(move == Move.Dealing ? Move.Holding : Move.Revealing);
    }

    /// <summary>
    /// The offset cancels the place's own distance from the middle, so the cards all come from one
    /// point above the felt's centre.
    /// </summary>
    private void Lay(int place, Card card) => cards[place].Deal(card, new((2 - place) * Step, -260), place * Stagger);

    private void Reveal()
    {
        // Leaves Revealing before the result is shown, so OnFrame can't pay the same hand again.
        Go(Move.Bet);
        Machine.CheckCombination(cards.ConvertAll(card => card.Card));
    }

    private void Go(Move next)
    {
        (move, time) = (next, 0);
        hand.IsInteractable = drawButton.IsInteractable = advice.Object.IsActive = move == Move.Holding;
        if (move == Move.Holding) cards[0].Object.Get<PushButton>().TakeFocus();
    }
}
