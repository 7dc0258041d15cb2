using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>Blackjack against the dealer, at one card a second.</summary>
public sealed class BlackJackMachine : TableGame
{
    public const float BalanceMultiplier = 0.001f;

    private const float WaitingTime = 1, BlackJackWonMultiplier = 1.5f;

    /// <summary>Seconds for which the last card of a hand is shown before the result: it has to arrive and turn first.</summary>
    private const float LastCardTime = 0.6f;

    private RoundResults roundsResults = null!;
    private bool isRunning, isWaiting, playerIsStopped;
    private float timer;

    /// <summary>The present hand, or the last one.</summary>
    public BlackJackHand? Hand { get; private set; }

    private IBlackJackMachineView View => (IBlackJackMachineView)Screen;
    private bool CanPlayerAct => isRunning && !playerIsStopped && Hand!.EnemyCards.Count > 0;

    /// <summary>Half of the payout of a won hand: the stake, or more for 21 with two cards.</summary>
    public static int BetValue(int stake, bool isNatural) => isNatural ? (int)(stake * BlackJackWonMultiplier) : stake;

    public override void PostResolved()
    {
        base.PostResolved();
        roundsResults = new(Table.ChanceCurve, BalanceMultiplier);
    }

    public override GambleType GetGambleType() => GambleType.BlackJack;

    /// <summary>Takes the stake and deals the first card.</summary>
    public void MakeABet()
    {
        TakeStake();
        Hand = new(Random, roundsResults.GetRoundWinChance());
        (isRunning, playerIsStopped) = (true, false);
        DealToPlayer();
    }

    public void PlayerTakeOneCard()
    {
        if (CanPlayerAct) DealToPlayer();
    }

    public void StopPlayerTaking()
    {
        if (!CanPlayerAct) return;
        StopPlayer();
        NextStep();
    }

    /// <summary>Plays the hand to its end without delays; the player stands as soon as he may.</summary>
    public void Finish()
    {
        while (isRunning)
        {
            if (CanPlayerAct) StopPlayer();
            NextStep();
        }
    }

    protected override void OnFrame()
    {
        if (!isWaiting) return;
        timer -= Clock.UnscaledDelta;
        if (timer <= 0) NextStep();
    }

    private void NextStep()
    {
        var hand = Hand!;
        isWaiting = false;
        if (hand.PlayerCards.Count < 2) DealToPlayer();
        else if (hand.IsNatural || hand.IsBust || playerIsStopped && hand.DealerIsStopped) EndRound();
        else if (playerIsStopped || hand.EnemyCards.Count == 0) DealToDealer();
    }

    private void DealToPlayer()
    {
        var hand = Hand!;
        hand.DealToPlayer();
        View.SetCardsForPlayer(hand.PlayerCards, isDealer: false, hand.PlayerTotal);
        if (hand.PlayerTotal >= BlackJackHand.BlackJackTotal) StopPlayer();
        (isWaiting, timer) = (true, hand.IsBust ? LastCardTime : WaitingTime);
    }

    private void DealToDealer()
    {
        var hand = Hand!;
        hand.DealToDealer();
        View.SetCardsForPlayer(hand.EnemyCards, isDealer: true, hand.EnemyTotal);
        if (!playerIsStopped) View.SetPlayerButtons(true);
        (isWaiting, timer) = (true, WaitingTime);
    }

    private void StopPlayer()
    {
        playerIsStopped = true;
        View.DisablePlayerButtons();
    }

    private void EndRound()
    {
        var hand = Hand!;
        isRunning = false;
        if (hand.IsTie)
        {
            ChangeMoney(Stake);
            View.ShowTie();
            return;
        }

        int lastBetValue = BetValue(Stake, hand.IsNatural);
        roundsResults.Add(lastBetValue, hand.IsLost);
        Pay(hand.IsLost ? 0 : lastBetValue * 2);
        if (!hand.IsLost) View.HighlightCombination(hand.IsNatural ? 0 : 1);
    }
}
