/*
 * Connects the casino to the game in three ways, one for each AddTo. The first registers the bet
 * manager, adds the screens and reports a few live values. The second gives the screen tour its
 * stops, which use the views added by the first. The third checks the casino's prize data against
 * its tables.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Casino.Cards;
using Halyard.Game.Global.Casino.Dices;
using Halyard.Game.Global.Casino.Menu;
using Halyard.Game.Global.Casino.Slots;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Casino;

/// <summary>The casino: its menu, card, dice and slot games, and its wheel.</summary>
internal sealed class CasinoSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new BetManager());
        GamblesView.AddTo(game.Screens);
        SlotMachineView.AddTo(game.Screens);
        PokerMachineView.AddTo(game.Screens);
        BlackJackMachineView.AddTo(game.Screens);
        DicesPokerMachineView.AddTo(game.Screens);
        CasinoWheelOfFortuneView.AddTo(game.Canvas);
        // The reports allow for a missing object and then give null.
        game.Report<IBetManager>("casino.bet", bets => bets?.GetCurrentBetValue());
        game.Report<IBetManager>("casino.lostInARow", bets => bets?.LostInARow);
        game.Report<DicesPokerMachine>("casino.bank", dice => dice?.Bank);
        game.Report<CasinoWheelOfFortuneView>("casino.wheel", wheel => wheel?.CurrentState.ToString());
    }

    public override void AddTo(ScreenTour tour)
    {
        tour.Add("casino", tour.Get<IGamblesView>().Open);
        // The manager is looked up when the stop runs, unlike the view above, which is fetched
        // while the tour is being put together.
        tour.Add("casino-wheel", () => tour.Get<CasinoWheelOfFortuneManager>().StartGambling(true));
        AddTable<SlotMachineView>(tour, "slots", view => view.Spin(), seconds: 1);
        // The seconds let a round reach the player's choice: poker turns its cards after one
        // second, and blackjack deals at about 0, 1 and 2 seconds before its buttons unlock.
        AddTable<PokerMachineView>(tour, "poker", view => view.Deal(), seconds: 2);
        AddTable<BlackJackMachineView>(tour, "blackjack", view => view.Deal(), seconds: 3);
        AddTable<DicesPokerMachineView>(tour, "dice", view => view.Deal(), seconds: 7);
    }

    public override void AddTo(ContentAudit audit)
    {
        var catalogue = audit.Catalogue;
        foreach (var line in catalogue.Records.OfType<PrizeLine>())
        {
            // A prize line of another kind than WinCombination counts as one of the slot machine,
            // so a new kind for another game needs its own case here.
            var game = line is WinCombination ? GambleType.Poker : GambleType.SlotMachine;
            // Prizes and stakes must have the same length: five bets need five prizes. A list
            // missing on one side only is a fault; a table that isn't found is passed over.
            if (catalogue.Find(game.TitleKey()) is GambleTableInfo table && table.Bets?.Length != line.Prizes?.Length)
                catalogue.AddFault(line, $"{line} needs one prize for each stake of {table}.");
        }
    }

    /// <summary>Adds a stop in the middle of a round, and one at the rules.</summary>
    private static void AddTable<TView>(ScreenTour tour, string name, Action<TView> play, double seconds) where TView : GambleView
    {
        // View and game sit on the same object and are fetched once, for both stops.
        var view = tour.Get<TView>();
        var game = view.Object.Get<TableGame>();
        tour.Add("casino-" + name, () =>
        {
            // The game is opened and its rules are hidden before the bet is stepped and the round
            // played, so the stop shows the table itself.
            game.StartGambling(true);
            view.SetHelpPanel(false);
            view.MakeStepBet();
            play(view);
        }, seconds: seconds);
        tour.Add($"casino-{name}-rules", () =>
        {
            game.StartGambling(true);
            view.SetHelpPanel(true);
        });
    }
}
