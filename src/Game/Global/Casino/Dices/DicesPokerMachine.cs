/*
 * Runs a game of dice poker as a chain of timed steps and tells the view what to show at each.
 * MakeBet and RollDices start a turn through BeginTurn; OnFrame then calls NextStep after each
 * delay, which rolls and shows the player's dice and then the opponent's. The first turn ends in
 * an early win or waits in Decision for RollDices or PlayerPass, and the second ends in EndRound.
 * Each way out goes through GivePlayerReward, which sets the step to Over.
 */
using Halyard.Game.Global.Casino.Tables;

namespace Halyard.Game.Global.Casino.Dices;

/// <summary>Dice poker against an opponent: a roll each, a raise or a pass, and a second roll each.</summary>
public sealed class DicesPokerMachine : TableGame
{
    /// <summary>The step after the current delay. Both turns take the first four steps.</summary>
    private enum Step { PlayerRolls, PlayerShows, EnemyRolls, EnemyShows, Decision, Over }

    private const float WaitingTime = 1.5f;

    private RoundResults roundResults = null!;
    private Step step = Step.Over;
    private bool isFirstTurn;
    /// <summary>
    /// The dice to roll for the side whose turn it is. In the second turn the opponent's choice
    /// replaces the player's.
    /// </summary>
    private bool[] marks = [];
    private float time;

    /// <summary>The present game, or the last one.</summary>
    public DiceRound? Round { get; private set; }

    /// <summary>Twice the player's total stake.</summary>
    public int Bank { get; private set; }

    private IDicesPokerMachineView View => (IDicesPokerMachineView)Screen;

    public override void PostResolved()
    {
        base.PostResolved();
        roundResults = new(Table.ChanceCurve);
    }

    public override GambleType GetGambleType() => GambleType.DicesPoker;

    public void MakeBet()
    {
        (Round, Bank) = (new(Random, roundResults.GetRoundWinChance()), 0);
        AddBetToBank();
        // Both sides use these marks in the first turn, so all ten dice tumble.
        BeginTurn(isFirst: true, [true, true, true, true, true]);
    }

    /// <summary>Starts the second roll.</summary>
    /// <param name="playerMarks">Which of his dice he rolls again.</param>
    public void RollDices(bool[] playerMarks, bool isDoubleBet)
    {
        // A click outside the decision is dropped before any stake is taken.
        if (step != Step.Decision) return;
        if (isDoubleBet) AddBetToBank();
        BeginTurn(isFirst: false, playerMarks);
    }

    public void PlayerPass()
    {
        if (step == Step.Decision) GivePlayerReward(0);
    }

    /// <summary>Plays the game to its end without delays; the player keeps his dice and does not raise.</summary>
    public void Finish()
    {
        // The loop ends after at most eight steps and one decision, as a turn has four steps and
        // the second one always closes the game.
        while (step != Step.Over)
        {
            if (step == Step.Decision) RollDices(new bool[DiceRound.DiceCount], isDoubleBet: false);
            else NextStep();
        }
    }

    protected override void OnFrame()
    {
        // Decision and Over wait for the player, not for the clock. The comparison relies on their
        // being the last two in the enum.
        if (step >= Step.Decision) return;
        time += Clock.UnscaledDelta;
        if (time >= WaitingTime) NextStep();
    }

    private void BeginTurn(bool isFirst, bool[] playerMarks)
    {
        (step, isFirstTurn, marks, time) = (Step.PlayerRolls, isFirst, playerMarks, 0);
        View.BlockInGameButtons(false);
        View.Shake(isPlayer: true, marks);
    }

    private void NextStep()
    {
        var round = Round!;
        time = 0;
        // The switch sees the old step while the field already holds the next one. After
        // EnemyShows that is Decision, which GivePlayerReward can still overwrite with Over.
        switch (step++)
        {
            case Step.PlayerRolls: Roll(isPlayer: true); break;
            case Step.PlayerShows:
                View.SetDicesTable(isPlayer: true);
                // The player's roll has already used his marks, so they can be replaced here.
                if (!isFirstTurn) marks = DiceCombinationManager.FindLoose(round.EnemyDices);
                View.Shake(isPlayer: false, marks);
                break;
            case Step.EnemyRolls: Roll(isPlayer: false); break;
            default:
                View.SetDicesTable(isPlayer: false);
                if (!isFirstTurn) EndRound();
                else if (DiceCombinationManager.IsEarlyWin(round.PlayerDices, round.EnemyDices)) GivePlayerReward(Bank);
                else View.BlockInGameButtons(true);
                break;
        }
    }

    private void Roll(bool isPlayer)
    {
        if (isFirstTurn) Round!.Roll(isPlayer);
        else Round!.RollDiceWithChance(isPlayer, marks);
        View.SetTableView(isPlayer ? Round.PlayerDices : Round.EnemyDices, isPlayer);
    }

    private void AddBetToBank()
    {
        TakeStake();
        // The opponent matches each stake: at a stake of 10 the bank is 20 after the bet and 40
        // after a raise.
        View.SetBankDisplay(Bank += 2 * Stake);
    }

    private void EndRound()
    {
        int prize = DiceCombinationManager.RevealingWinner(Round!.PlayerDices, Round.EnemyDices, Bank);
        // Half the bank is what the player staked. It must be read before GivePlayerReward empties
        // the bank.
        roundResults.Add(Bank / 2, lose: prize == 0);
        GivePlayerReward(prize);
    }

    private void GivePlayerReward(int prize)
    {
        // The prize came in by value, so emptying the bank here does not change what is paid
        // below.
        step = Step.Over;
        View.BlockInGameButtons(false);
        View.SetBankDisplay(Bank = 0);
        Pay(prize);
    }
}
