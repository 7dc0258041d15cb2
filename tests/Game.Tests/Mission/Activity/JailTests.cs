/*
 * Follows the hero through his time in the cell: the sentence that runs down, the fine that buys
 * him out, the one try at breaking the bars, and what a save keeps of all this. LockUp begins each
 * case, and the yard's helpers then pay the fine or start the escape. The actor's name tells which
 * state he is in, prisoner or escaping, and AssertFree closes most of the cases. Waits are
 * measured against a sentence of 74 seconds, so they must change along with it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class JailTests
{
    [Fact]
    public void The_sentence_shows_0114_at_once_and_ends_by_itself_before_the_police_station()
    {
        using var yard = Yard.WithPastimes();
        yard.LockUp();
        Assert.Equal(("01:14", false), (yard.Time, yard.ShowsHud));
        yard.Hold("W", 2);
        yard.Do("hurt 500");
        Assert.True(yard.IsInCell);
        // Nothing that he pays for there would be anywhere near him once he is out.
        using (yard.World.Enter()) Assert.True(yard.Find<IVehicleDeliveryManager>().IsDeliveryPointInWater("Vehicle/Car/Van"));
        // With the two seconds of walking this makes 74, the whole of 01:14. He is still a
        // prisoner at that point and is let out within the next two seconds.
        yard.Run(72);
        Assert.Equal(nameof(PrisonerPlayerActor), yard.Actor);
        yard.Run(2);
        yard.AssertFree();
    }

    [Fact]
    public void Who_ends_the_program_in_his_cell_begins_there_again_and_only_once()
    {
        var save = Directory.CreateTempSubdirectory("halyard-jail-");
        using (var yard = Yard.WithPastimes(save.FullName))
        {
            yard.LockUp();
            yard.Run(20);
            Assert.Equal("00:54", yard.Time);
        }
        using (var yard = Yard.WithPastimes(save.FullName))
        {
            yard.Run(1);
            Assert.Equal((nameof(PrisonerPlayerActor), false), (yard.Actor, yard.ShowsHud));
            // He need not serve again what he has served.
            Assert.InRange(yard.Time, "00:50", "00:55");
            Assert.True(yard.IsInCell);
            yard.PayFine();
            yard.Run(0.2);
            yard.AssertFree();
        }
        // The third start shows that the release was saved too, and that the arrest does not come
        // back.
        using (var yard = Yard.WithPastimes(save.FullName))
        {
            yard.Run(1);
            Assert.Equal(PlayerGameCondition.Alive, yard.Player.PlayerCurrentCondition());
        }
        save.Delete(recursive: true);
    }

    /// <summary>Whoever has less than the fine pays all he has, and nothing if the police has paid it.</summary>
    [Theory]
    [InlineData(7000, 0, 6500)]
    [InlineData(200, 0, 0)]
    [InlineData(7000, 1, 7000)]
    public void The_fine_buys_him_out(int money, int paidFines, int left)
    {
        using var yard = Yard.WithPastimes();
        yard.Find<IStorageManager>().Money = money;
        yard.Find<IStorageManager>().SetItemCount(CurrencyInfo.PaidFines, paidFines, forceSave: false);
        yard.LockUp();
        yard.Tap("T");
        yard.Run(0.2);
        // A fine that is already paid lets him out at the first key, without a question.
        if (paidFines == 0)
        {
            // It asks first, and a careless answer pays nothing.
            yard.Tap("Enter");
            yard.Run(0.2);
            Assert.Equal((nameof(PrisonerPlayerActor), money), (yard.Actor, yard.Money));
            yard.PayFine();
        }

        // The fine is 500: 7000 leaves 6500, and 200 leaves 0. A paid fine is used up and the
        // money stays as it was.
        Assert.Equal((left, 0), (yard.Money, yard.Find<IStorageManager>().GetItemCount(CurrencyInfo.PaidFines)));
        yard.AssertFree();
    }

    [Fact]
    public void Money_that_comes_while_it_asks_raises_the_fine_in_the_question_too()
    {
        using var yard = Yard.WithPastimes();
        // With 200 the question opens on a fine of all he has. The 7000 that come later raise it
        // to the full 500.
        yard.Find<IStorageManager>().Money = 200;
        yard.LockUp();
        yard.Tap("T");
        yard.Run(0.2);
        yard.Find<IStorageManager>().Money = 7000;
        yard.Run(0.2);
        Assert.Contains("500", yard.Find<YesNoView>().Object.FindNamed("Question")!.Get<Label>().Text);
        // The answer that pays is not the one selected at first, so it takes a step to the left
        // before Enter.
        yard.Tap("Left");
        yard.Tap("Enter");
        yard.Run(0.2);
        Assert.Equal(6500, yard.Money);
        yard.AssertFree();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void His_release_takes_back_the_question_of_the_fine_and_no_other(bool isAnother)
    {
        using var yard = Yard.WithPastimes();
        yard.Find<IStorageManager>().Money = 7000;
        yard.LockUp();
        yard.Tap("T");
        yard.Run(0.2);
        var question = yard.Find<IYesNoView>();
        Assert.True(question.IsActive());
        // Puts another question in the same view. His release must then leave it open, although
        // the view is the one that asked about the fine.
        if (isAnother) yard.In(() => question.OpenWithStandardConfig("ARE YOU SURE?", null, null));
        yard.RunUntil(() => yard.Actor != nameof(PrisonerPlayerActor), 125);
        Assert.Equal(isAnother, question.IsActive());
    }

    [Fact]
    public void Thirteen_perfect_taps_break_the_bars_and_pay()
    {
        using var yard = Yard.WithPastimes();
        int money = yard.Money;
        yard.LockUp();
        yard.BeginEscape();
        var bars = yard.World.Scenes.FindComponent<CellBars>()!;
        int taps = 0;
        // Counts rounds, not taps. The bars fall a little after the last tap, so one more round
        // passes in waiting: 13 taps give 14.
        for (; !bars.HasFallen; taps++)
        {
            // Taps only while the dial is inside this narrow window, and also stops waiting when
            // the bars fall, as no further disc may come then.
            yard.RunUntil(() => yard.Dial.Left is > 0.45f and < 0.51f || bars.HasFallen, 3);
            if (!bars.HasFallen) yard.Tap("Space");
        }
        Assert.InRange(taps, 14, 15);
        // He sees them lie, and then they stand again for the next one.
        Assert.True(bars.Transform.Up.Y < 0.1f);
        yard.RunUntil(() => yard.Actor != nameof(JailEscapeActor), 3);
        Assert.True(bars.Transform.Up.Y > 0.99f);
        yard.Run(1);
        yard.Tap("Enter");
        yard.Run(0.5);
        yard.AssertFree();
        Assert.Equal((false, money + 600), (yard.Quests.IsQuestActive(), yard.Money));
    }

    [Theory]
    [InlineData("X")]
    [InlineData("time")]
    [InlineData("teleport")]
    [InlineData("blast")]
    public void A_failed_escape_goes_on_with_the_sentence_and_is_the_only_one(string end)
    {
        using var yard = Yard.WithPastimes();
        yard.LockUp();
        yard.Run(4.5);
        // The time is noted before the escape. It must read the same afterwards, so the sentence
        // stands still during the attempt.
        string before = yard.Time;
        yard.BeginEscape();
        // Taps without a disc count for nothing.
        for (int i = 0; i < 10; i++) yard.Tap("Space");
        if (end == "time") yard.RunUntil(() => yard.Actor != nameof(JailEscapeActor), 61);
        else if (end == "X") yard.Tap("X");
        else if (end == "blast") yard.In(() => ((Game.Mission.Actor.IPlayerHittable)yard.Actors).PlayerExplode(Vector3.UnitY, default, 900, default));
        else yard.Do("to 20 0.05 20 0");
        yard.Run(0.1);
        // A teleport takes him out of the cell altogether, so he is free at the new place and has
        // no sentence to go on with.
        if (end == "teleport")
        {
            yard.AssertFree(new(20, 0, 20));
            return;
        }
        Assert.Equal((nameof(PrisonerPlayerActor), before), (yard.Actor, yard.Time));
        Assert.True(yard.IsInCell);
        Assert.False(yard.Quests.IsQuestActive());
        // The try is spent, so the key that began the escape now does nothing.
        yard.Tap("E");
        yard.Run(0.5);
        Assert.Equal(nameof(PrisonerPlayerActor), yard.Actor);
        // 4.5 seconds were served before the attempt, so this is enough for the rest of the 74.
        yard.Run(72);
        yard.AssertFree();
    }

    [Fact]
    public void Who_gives_up_before_the_clock_starts_keeps_his_try()
    {
        using var yard = Yard.WithPastimes();
        yard.LockUp();
        yard.Tap("E");
        yard.Run(0.5);
        Assert.Equal(nameof(JailEscapeActor), yard.Actor);
        // Gives up half a second in, before the clock has started, so this attempt does not count.
        yard.Tap("X");
        yard.Run(0.5);
        Assert.Equal((nameof(PrisonerPlayerActor), false), (yard.Actor, yard.Quests.IsQuestActive()));
        // This one goes on past the start of the clock. Giving it up uses the try, and the next E
        // is ignored.
        yard.BeginEscape();
        yard.Tap("X");
        yard.Run(0.5);
        yard.Tap("E");
        yard.Run(0.5);
        Assert.Equal(nameof(PrisonerPlayerActor), yard.Actor);
    }

    /// <summary>Even if he walks out while the escape begins.</summary>
    [Fact]
    public void Who_has_paid_is_not_taken_back_to_the_bars()
    {
        using var yard = Yard.WithPastimes();
        // With no money the fine is nothing, and he gets out without having to answer a question.
        yard.Find<IStorageManager>().Money = 0;
        yard.LockUp();
        // Both keys go down in the same frame, so the escape and the release begin together, and
        // the release must win.
        yard.Press("E+T");
        yard.Frame();
        yard.Press("E+T", false);
        yard.Run(1);
        Assert.False(yard.Quests.IsQuestActive());
        yard.AssertFree();
    }

    /// <summary>A robot would be squeezed out through the wall.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void No_form_gets_him_out_of_the_cell(bool isRobotBefore, bool escapes)
    {
        using var yard = Yard.WithPastimes();
        // The form is put on either before the arrest or after it, since the cell has to deal with
        // both.
        if (isRobotBefore) yard.Do("wear Archetype/TransformerTank");
        yard.LockUp();
        if (escapes) yard.BeginEscape();
        if (!isRobotBefore) yard.Do("wear Archetype/TransformerTank");
        yard.Run(1);
        // Checks his place as well as his state, because he could be pushed through the wall and
        // still count as arrested.
        Assert.Equal((nameof(PrisonerPlayerActor), PlayerGameCondition.Arrested, true), (yard.Actor, yard.Player.PlayerCurrentCondition(), yard.IsInCell));
        yard.PayFine();
        yard.AssertFree();
    }

    [Fact]
    public void The_shop_hands_out_no_form_in_the_cell()
    {
        using var yard = Yard.WithPastimes();
        Assert.Equal("Archetype/TransformerTank", FormFromShop());
        // Takes the form off again, so that the second call would show it if the shop handed it
        // out in the cell.
        yard.Do("wear Archetype/Default");
        yard.LockUp();
        Assert.Equal("Archetype/Default", FormFromShop());

        // Equips the form through the shop and returns the name of what he wears afterwards, which
        // stays the old one if the shop refuses.
        string FormFromShop()
        {
            yard.In(() => yard.Find<IShopUIController>().OnEquipItemByName("ArchetypePack/TransformerTank"));
            return yard.Player.GetArchetype().GetName();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Neither_the_menu_nor_a_new_start_of_the_program_gives_another_attempt(bool isNewStart)
    {
        var save = Directory.CreateTempSubdirectory("halyard-jail-");
        // Not a using declaration, because the variable is given a new yard in one of the cases.
        // Each yard is therefore disposed by hand.
        var yard = Yard.WithPastimes(save.FullName);
        yard.LockUp();
        yard.BeginEscape();
        if (isNewStart)
        {
            // The old yard must be closed before the new one reads the same folder.
            yard.Dispose();
            yard = Yard.WithPastimes(save.FullName);
        }
        else yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: true));
        // Even a request to restart the quest must not give him a second try during the same
        // arrest.
        yard.Run(6);
        yard.Tap("E");
        yard.Run(0.5);
        Assert.Equal((nameof(PrisonerPlayerActor), false, false), (yard.Actor, yard.Quests.IsQuestActive(), yard.ShowsHud));
        yard.PayFine();
        yard.AssertFree();
        // The next arrest does.
        yard.LockUp();
        yard.BeginEscape();
        // Ends the yard before its save folder is deleted.
        yard.Dispose();
        save.Delete(recursive: true);
    }
}
