/*
 * Builds the dice poker screen and passes messages between it and the machine. AddTo creates both,
 * with the buttons and the two dice tables. Deal and RollDices hand the player's choices to the
 * machine, which answers through Shake, SetTableView, SetDicesTable, SetBankDisplay and
 * BlockInGameButtons as its steps go by. TableOf directs the calls that concern one side to its
 * table.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Dices;

public sealed class DicesPokerMachineView : GambleView, IDicesPokerMachineView
{
    private const string DicePokerHelpViewedKey = "DicePokerHelpViewed";
    /// <summary>
    /// Distances from the top of the felt. Each seat lies 192 from the rolling place, so both rows
    /// travel equally far.
    /// </summary>
    private const float EnemyTop = 44, RollingTop = 236, PlayerTop = 428;

    /// <summary>The hands from best to worst, each with an example.</summary>
    private static readonly (DicesCombination Hand, int[] Dice)[] Ranks =
    [
        (DicesCombination.Poker, [6, 6, 6, 6, 6]), (DicesCombination.FourOfKind, [4, 4, 4, 4]), (DicesCombination.FullHouse, [3, 3, 3, 5, 5]),
        (DicesCombination.Straight, [1, 2, 3, 4, 5]), (DicesCombination.ThreeOfKind, [2, 2, 2]), (DicesCombination.TwoPair, [6, 6, 1, 1]),
        (DicesCombination.OnePair, [5, 5]), (DicesCombination.None, []),
    ];

    private DiceTable playerDicesTable = null!, enemyDicesTable = null!;
    private Group decision = null!;
    private Label bankText = null!, advice = null!;

    protected override string HelpViewedKey => DicePokerHelpViewedKey;

    /// <summary>
    /// A press toggles the mark, so the hint names the opposite of the present state: a marked die
    /// offers to be kept, an unmarked one to be rolled.
    /// </summary>
    protected override string ChoiceKey => playerDicesTable.Focused switch
    {
        null => base.ChoiceKey,
        { IsSelected: true } => "Casino/KeepDie",
        _ => "Casino/RollDie",
    };

    private DicesPokerMachine Machine => (DicesPokerMachine)Game;

    public static void AddTo(SceneObject screens)
    {
        var (view, machine) = (new DicesPokerMachineView(), new DicesPokerMachine());
        var felt = view.Build(screens, machine, "Roll", view.Deal);
        view.AddRoundButton("Pass", machine.PlayerPass, Weight.Danger);
        view.AddRoundButton("RollAgain", () => view.RollDices(isDoubleBet: false), Weight.Main);
        view.AddRoundButton("Raise", () => view.RollDices(isDoubleBet: true));
        // One group governs the round buttons together, so BlockInGameButtons needs a single
        // switch for them.
        view.decision = view.RoundButtons.Add(new Group());
        view.advice = felt.AddLabel("Advice", "Casino/ChooseDice", Letters.Lead, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.advice).Place(Spot.Upper, 0, RollingTop + 40, FeltSize.X - 80, 48);
        view.bankText = felt.AddLabel("Bank", "", Letters.Figure, Palette.Amber, align: TextAlign.Centre);
        Sewing.AreaOf(view.bankText).Place(Spot.Lower, 0, 22, 600, 72);
        view.enemyDicesTable = DiceTable.AddTo(felt, "Casino/Dealer", EnemyTop, RollingTop, isPlayer: false);
        view.playerDicesTable = DiceTable.AddTo(felt, "Casino/You", PlayerTop, RollingTop, isPlayer: true);
    }

    public void Deal()
    {
        // Without a begun round no bet is made and the table stays as it is.
        if (!BeginRound()) return;
        // The player's hand name is cleared by his own shake at once, but the opponent's shake
        // comes two steps later and would leave the old name standing until then.
        enemyDicesTable.Hand = "";
        Machine.MakeBet();
    }

    public void Shake(bool isPlayer, bool[] marks)
    {
        TableOf(isPlayer).Shake(marks);
        // A side that keeps all its dice still moves to the middle, but without a sound.
        if (marks.Contains(true)) SoundManager.PlayOneShotUI(CasinoSounds.DiceShake);
    }

    public void SetTableView(int[] dices, bool isPlayer)
    {
        // Land must run even when no die was rolled, as it also sets the values. The hand is named
        // from all five dice, kept ones included.
        if (TableOf(isPlayer).Land(dices)) SoundManager.PlayOneShotUI(CasinoSounds.DiceThrow);
        TableOf(isPlayer).Hand = NameOf(DiceCombinationManager.CheckCombination(dices));
    }

    public void SetDicesTable(bool isPlayer) => TableOf(isPlayer).GoHome();

    /// <summary>
    /// An empty bank shows no text at all, not a zero.
    /// </summary>
    public void SetBankDisplay(int bank) => bankText.Text = bank == 0 ? "" : $"{LocalizationManager.Translate("Casino/Bank")} {bank}";

    /// <summary>
    /// True opens the decision, whatever the name suggests: it enables the buttons, shows the
    /// advice and lets the dice be marked. Either value also clears the player's marks, through
    /// BlockDices.
    /// </summary>
    public void BlockInGameButtons(bool isActive)
    {
        decision.IsInteractable = advice.Object.IsActive = isActive;
        playerDicesTable.BlockDices(isActive);
    }

    protected override void OnFrame() => FollowChoice();

    /// <summary>
    /// The bet has no effect here, for the list only ranks the hands and shows example dice.
    /// </summary>
    protected override IReadOnlyList<PayLine> GetPayLines(int bet) => Array.ConvertAll(Ranks, rank => new PayLine(NameOf(rank.Hand), 0) { Dice = rank.Dice });

    protected override void ClearTable()
    {
        BlockInGameButtons(false);
        SetBankDisplay(0);
        playerDicesTable.Clear();
        enemyDicesTable.Clear();
    }

    protected override void FinishRound() => Machine.Finish();

    private void RollDices(bool isDoubleBet)
    {
        // Funds are checked only for a raise. The marks are copied into an array before the call,
        // which matters because the machine's new turn clears them on the dice.
        if (!isDoubleBet || CheckFunds()) Machine.RollDices(playerDicesTable.Marks, isDoubleBet);
    }

    private DiceTable TableOf(bool isPlayer) => isPlayer ? playerDicesTable : enemyDicesTable;

    /// <summary>
    /// Three hands have keys that differ from their enum names. The rest use the name itself, so
    /// OnePair becomes Hand/OnePair.
    /// </summary>
    private string NameOf(DicesCombination hand) => LocalizationManager.Translate(hand switch
    {
        DicesCombination.FourOfKind => "Hand/FourOfAKind",
        DicesCombination.ThreeOfKind => "Hand/ThreeOfAKind",
        DicesCombination.TwoPair => "Hand/TwoPairs",
        _ => $"Hand/{hand}",
    });
}
