/*
 * Plays the casino's games through a Visit, largely by gamepad presses, and checks stakes, prizes,
 * timing and the ways out. Enter starts a visit, fills the purse with Start and walks the carousel
 * to one game. Where the outcome matters, a test calls Rig before the round begins, with a
 * predicate that makes the game's draws in the game's order and accepts only the wanted result.
 * TryToLeave and Leave then check whether the player is held at the table and what money he has.
 * Visits opened on the same folder share its saved state, which is how a restart is played.
 */
using Halyard.Engine.Input;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Cards;
using Halyard.Game.Global.Casino.Dices;
using Halyard.Game.Global.Casino.Slots;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Services;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Global.Rewards;

/// <summary>The casino as a player with a gamepad meets it.</summary>
public sealed class CasinoTests : IDisposable
{
    private const int Start = 1000;

    /// <summary>
    /// xUnit builds a new instance for each test case, so each case has its own folder, and only
    /// visits within one case can find each other's saves.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The gift is counted from before the spin, so on day 1 the claim after the restart must still
    /// add exactly 5 grenades to what was there before it.
    /// </summary>
    [Fact]
    public void The_wheel_gives_its_four_gifts_on_four_days_and_keeps_one_over_a_restart()
    {
        (string Item, int Count)[] gifts = [(CurrencyInfo.Gems, 25), ("Ammo/ElectricGrenade", 5), (CurrencyInfo.SkillPoints, 3), ("Weapon/Launcher/AerostatLauncher", 1)];
        var game = Enter(GambleType.WheelOfFortune);
        for (int day = 0; day < gifts.Length; day++)
        {
            var view = game.Get<CasinoWheelOfFortuneView>();
            int before = game.Storage.GetItemCount(gifts[day].Item);
            game.Choose("Spin");
            game.Until(() => game.Shows("Stop"));
            game.Press(Button.PadA, Button.PadB);
            game.Until(() => game.Shows("Claim"));
            if (day == 1)
            {
                game.Dispose();
                // The first visit has already skipped 24 hours by now, so 25 puts the restart an
                // hour later and not back in time.
                game = Enter(GambleType.WheelOfFortune, hours: 25);
                view = game.Get<CasinoWheelOfFortuneView>();
            }

            // Each gift sits in the cell numbered like its day and the wheel halts on the middle
            // of a cell: 0.5, 1.5, 2.5, 3.5. The remainder drops the full turns.
            Assert.Equal(day + 0.5f, view.Position % CasinoWheelOfFortuneView.CellsCount, 0.001f);
            game.Choose("Claim");
            Assert.Equal(before + gifts[day].Count, game.Storage.GetItemCount(gifts[day].Item));
            // The countdown of a day starts with the claim. On day 1 the restart came between spin
            // and claim, and the text is still a full day.
            Assert.Equal("23:59:59", view.TimerText);
            game.Choose("Take");

            // Looking at the locked wheel again changes nothing.
            game.Press(Button.PadB, Button.PadA);
            // The two skips add up to 24 hours, with the check placed 0.1 hours before the end.
            game.Skip(TimeSpan.FromHours(23.9));
            Assert.False(game.Shows("Spin"));
            game.Skip(TimeSpan.FromHours(0.1));
        }

        // The variable is reassigned at the restart, which a using declaration forbids, so the
        // last visit is disposed here, before the folder is deleted.
        game.Dispose();
    }

    /// <summary>
    /// The rows vary the frame rate as well as the symbols, because the three seconds must not
    /// depend on it. The tolerance of 0.07 is about two frames at 30 a second. Three sevens leave
    /// 1000 - 100 + 6000 = 6900.
    /// </summary>
    [Theory]
    [InlineData("Seven Seven Seven", 6000, 30)]
    [InlineData("Seven Lemon Seven", 200, 144)]
    [InlineData("Heart Lemon Seven", 0, 60)]
    public void The_reels_stop_after_three_seconds_on_what_is_paid(string symbols, int prize, int framesPerSecond)
    {
        using var game = Enter(GambleType.SlotMachine);
        RigReels(game, symbols);
        game.Press(Button.PadA, Button.PadRight, Button.PadRight, Button.PadA);
        // The stake is gone as soon as the reels start, while the prize is added only by the time
        // "Spin" is back.
        Assert.Equal(Start - 100, game.Storage.Money);
        Assert.Equal(3, game.Until(() => game.Shows("Spin"), framesPerSecond), tolerance: 0.07);
        Assert.Equal(symbols, string.Join(' ', game.Get<SlotMachineView>().Reels.Select(reel => reel.Shown)));
        Assert.Equal(Start - 100 + prize, game.Storage.Money);
    }

    [Fact]
    public void An_advert_doubles_a_prize_once_and_an_empty_purse_starts_nothing()
    {
        using var game = Enter(GambleType.SlotMachine, services: ServiceLevel.Usual).WithAdverts();
        game.Do(() => game.Storage.Money = 700);
        var bets = game.Get<IBetManager>();
        // The third step falls back to 100, and the sums below rely on that being the stake.
        Assert.Equal([100, 500, 100], Enumerable.Range(0, 3).Select(_ =>
        {
            game.Choose("Step");
            return bets.GetCurrentBetValue();
        }));
        Assert.False(game.Shows("AddMoney"));

        RigReels(game, "Seven Lemon Seven");
        game.Choose("Spin");
        game.Choose("Stop");
        game.Choose("Double");
        game.Watch(toItsEnd: true);
        // The stake leaves 600, the prize of 200 makes 800, and the advert adds the same 200
        // again.
        Assert.Equal(1000, game.Storage.Money);
        Assert.False(game.Shows("Double"));

        // One short of the stake of 100: the spin must end in a message and leave the 99 alone.
        game.Do(() => game.Storage.Money = 99);
        game.Choose("Spin");
        Assert.True(game.Get<IMessageView>().IsActive());
        Assert.Equal(99, game.Storage.Money);
    }

    [Fact]
    public void A_hand_of_poker_keeps_what_is_held_and_pays_by_the_table()
    {
        using var game = Enter(GambleType.Poker);
        // The player holds cards 0 and 1, a pair. A card thrown away at place i is replaced by
        // deck[5 + i], so places 2, 3 and 4 receive cards 7, 8 and 9, and those must turn the pair
        // into three of a kind.
        game.Rig(GambleType.Poker, chance => Deck.CardsShuffle(chance) is var deck && deck[0].Rank == deck[1].Rank
            && CardCombinationManager.CheckCombination([deck[0], deck[1], deck[7], deck[8], deck[9]]) == PokerCombination.ThreeOfAKind);
        game.Press(Button.PadA, Button.PadA, Button.PadRight, Button.PadRight, Button.PadA);
        TryToLeave(game, Start - 100);
        game.Until(() => game.Shows("Draw"));
        // Holds the first card, moves right and holds the second, as the rigged deck expects.
        game.Press(Button.PadA, Button.PadRight, Button.PadA);
        TryToLeave(game, Start - 100);
        game.Press(Button.PadDown, Button.PadA);
        TryToLeave(game, Start - 100);
        game.Until(() => game.Shows("Deal"));
        // Three of a kind pays 300 on a stake of 100: 1000 - 100 + 300 = 1200.
        Leave(game, Start + 200);
    }

    [Fact]
    public void In_blackjack_ace_five_and_nine_are_fifteen()
    {
        using var game = Enter(GambleType.BlackJack);
        var machine = game.Get<BlackJackMachine>();
        // The order of the deals must match the table's: two cards to the player, one to the
        // dealer, the player's third, then the dealer until he stops. Any other order would judge
        // different cards from those the round brings.
        game.Rig(GambleType.BlackJack, chance =>
        {
            var hand = new BlackJackHand(chance, machine.Table.ChanceCurve[0]);
            hand.DealToPlayer();
            hand.DealToPlayer();
            hand.DealToDealer();
            hand.DealToPlayer();
            while (!hand.DealerIsStopped) hand.DealToDealer();
            // With the ace as 11 the hand would be 25, so it must count as 1 and give 15. Such a
            // low hand wins here because the dealer goes over 21.
            return hand.PlayerCards is [{ Rank: Card.Ace }, { Rank: 5 }, { Rank: 9 }] && hand.EnemyTotal > 21;
        });
        game.Press(Button.PadA, Button.PadA, Button.PadRight, Button.PadRight, Button.PadA);
        TryToLeave(game, Start - 100);
        Assert.Equal(2, game.Until(() => game.Shows("Take")), tolerance: 0.2);
        game.Press(Button.PadA);
        game.Wait(2);
        Assert.Equal(15, machine.Hand!.PlayerTotal);
        TryToLeave(game, Start - 100);
        game.Press(Button.PadRight, Button.PadA);
        TryToLeave(game, Start - 100);
        game.Until(() => game.Shows("NewRound"));
        game.Press(Button.PadA);
        Assert.True(game.Shows("Deal"));
        Leave(game, Start + 100);
    }

    [Fact]
    public void A_raise_at_dice_doubles_the_bank_and_comes_only_when_both_have_rolled()
    {
        using var game = Enter(GambleType.DicesPoker);
        var machine = game.Get<DicesPokerMachine>();
        // Both sides roll, then the player rolls only his first die again and the dealer those
        // that FindLoose names. The first two dice must differ before and match after, which
        // proves that the chosen die was the one rolled. RevealingWinner must hand the player the
        // whole 400.
        game.Rig(GambleType.DicesPoker, chance =>
        {
            var round = new DiceRound(chance, 0);
            round.Roll(isPlayer: true);
            round.Roll(isPlayer: false);
            bool goesOn = !DiceCombinationManager.IsEarlyWin(round.PlayerDices, round.EnemyDices) && round.PlayerDices[0] != round.PlayerDices[1];
            round.RollDiceWithChance(isPlayer: true, [true, false, false, false, false]);
            round.RollDiceWithChance(isPlayer: false, DiceCombinationManager.FindLoose(round.EnemyDices));
            return goesOn && round.PlayerDices[0] == round.PlayerDices[1]
                && DiceCombinationManager.RevealingWinner(round.PlayerDices, round.EnemyDices, 400) == 400;
        });
        // The first stake leads to "Roll"; he goes back to raise it twice.
        game.Press(Button.PadA, Button.PadA, Button.PadLeft, Button.PadLeft, Button.PadA, Button.PadA, Button.PadRight, Button.PadRight, Button.PadA);
        TryToLeave(game, Start - 100);
        Assert.Equal(6, game.Until(() => game.Shows("Raise")), tolerance: 0.3);
        TryToLeave(game, Start - 100);
        game.Press(Button.PadA, Button.PadDown, Button.PadRight, Button.PadRight, Button.PadA);
        // Each side has put in 100 and then 100 more. The player is down to 800, and winning the
        // bank brings him to 1200.
        Assert.Equal(400, machine.Bank);
        TryToLeave(game, Start - 200);
        game.Until(() => game.Shows("Roll"));
        Assert.Equal(machine.Round!.PlayerDices[0], machine.Round.PlayerDices[1]);
        Leave(game, Start + 200);
    }

    [Theory]
    [InlineData(GambleType.SlotMachine, "Spin")]
    [InlineData(GambleType.Poker, "Deal")]
    [InlineData(GambleType.BlackJack, "Deal")]
    [InlineData(GambleType.DicesPoker, "Roll")]
    public void A_round_whose_screen_is_taken_away_ends_as_if_the_player_had_stood(GambleType type, string play)
    {
        // Plays the same eight rounds twice, first cut short and then to the end, and compares the
        // purses. Without a save neither run can see the other's, and 100,000 keeps the stakes
        // affordable.
        var ends = Array.ConvertAll([true, false], isCutShort =>
        {
            using var game = Enter(type, hasSave: false);
            game.Do(() => game.Storage.Money = 100_000);
            for (int round = 0; round < 8; round++)
            {
                game.Do(() => game.Get<BindoraContext>().GetBeans<IGamble>().Single(gamble => gamble.GetGambleType() == type).StartGambling(true));
                if (game.Shows("Ok")) game.Choose("Ok");
                game.Choose("Step");
                game.Choose(play);
                // The cut short run skips this loop and loses its screen right after the play
                // button. The other answers whichever prompt is up until the game offers a new
                // round; the slot machine has no prompt and is only waited for.
                while (!isCutShort && !game.Shows(play) && !game.Shows("NewRound"))
                {
                    if (Array.Find(["Draw", "Stand", "RollAgain"], game.Shows) is { } stand) game.Choose(stand);
                    game.Wait(0.5);
                }

                game.Do(game.Get<IMainUIView>().Open);
            }

            return game.Storage.Money;
        });
        Assert.Equal(ends[1], ends[0]);
    }

    [Fact]
    public void A_game_that_a_mission_opened_leads_back_to_it()
    {
        using var game = new Visit(ServiceLevel.Off, "Yard");
        // Escape is deaf until the loading screen has gone.
        game.Wait(1);
        // Neither the main menu nor the carousel may be open behind the game, or Escape would lead
        // there. A first "Ok" dialog takes an Escape of its own, and the pause must last until the
        // second.
        foreach (var type in Enum.GetValues<GambleType>())
        {
            game.Do(() => game.Get<ICommonGameUIController>().OpenGambles(type));
            Assert.False(game.Get<IMainUIView>().IsActive() || game.Get<IGamblesView>().IsActive());
            if (game.Shows("Ok")) game.Press(Button.Escape);
            Assert.True(game.Get<ITimeScaleManager>().IsPause());
            game.Press(Button.Escape);
            Assert.False(game.Get<ITimeScaleManager>().IsPause());
        }
    }

    /// <summary>
    /// The symbols are compared as text, so they must be spelled like the Slot names and stand in
    /// reel order with single spaces.
    /// </summary>
    private static void RigReels(Visit game, string symbols) => game.Rig(GambleType.SlotMachine, chance =>
    {
        var rolled = new Slot[SlotMachine.ReelsCount];
        SlotMachine.Roll(rolled, chance);
        return string.Join(' ', rolled) == symbols;
    });

    /// <summary>
    /// For use during a round: Escape must neither bring up the carousel nor touch the money.
    /// </summary>
    private static void TryToLeave(Visit game, int money)
    {
        game.Press(Button.Escape);
        Assert.Equal((false, money), (game.Get<IGamblesView>().IsActive(), game.Storage.Money));
    }

    private static void Leave(Visit game, int money)
    {
        game.Press(Button.PadB);
        Assert.Equal((true, money), (game.Get<IGamblesView>().IsActive(), game.Storage.Money));
    }

    /// <summary>From the main menu along the carousel to a game.</summary>
    private Visit Enter(GambleType type, double hours = 0, ServiceLevel services = ServiceLevel.Off, bool hasSave = true)
    {
        // Without a save the folder is null, which cuts the visit off from the others of the test.
        var game = new Visit(services, folder: hasSave ? folder : null, hours: hours);
        game.Do(() => game.Storage.Money = Start);
        game.Choose("Casino");
        // Two steps at most reach a game, if the right direction is taken. The focus is checked
        // before each step, so a game that already has it needs none; its object must be named
        // like the GambleType.
        var way = type is GambleType.Poker or GambleType.DicesPoker ? Button.PadLeft : Button.PadRight;
        for (int i = 0; i < 2 && game.World.Interface.Focus.Current!.Object.Name != type.ToString(); i++) game.Press(way);
        game.Press(Button.PadA);
        return game;
    }
}
