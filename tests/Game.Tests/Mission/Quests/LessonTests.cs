/*
 * Plays the tutorial's lessons, the talks of quests and the offers around them with real key
 * presses. A lesson is begun by a cheat or by a quest task and moves through elements, each known
 * by a key; Follow checks which one is current and taps the key that should fulfil it, so calls to
 * it must come in the lesson's own order. An element can be current without being shown, which is
 * why some tests ask for both. Waits between taps matter, as screens, cars and the 15 idle seconds
 * before a skip is offered all need time to run.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class LessonTests
{
    /// <summary>
    /// The cheats give level and money enough to buy the gun, the submachine gun of the lowest
    /// tier. If the purchase were not seen by the check after the lesson, the quest would go to the
    /// wait of 99 seconds and ends would stay empty.
    /// </summary>
    [Fact]
    public void One_button_of_the_pad_gets_through_the_shop_and_the_task_after_the_lesson_finds_the_gun_bought()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Cheat("level 20");
        yard.Cheat("money 900000");
        yard.Run(1);
        yard.In(yard.Find<ICanvasManager>().OpenSceneView);
        string gun = yard.Find<IShopManager>().GetCategoryItems(ShopCategory.SubMachineGun).OfType<WeaponInfo>().MinBy(weapon => weapon.WeaponTier)!.GetName();
        yard.Begin("{ 'task': 'CustomScenarioTask', 'customScenarioType': 'Yard/Shop' },"
            + $"{{ 'task': 'CheckIfItemBoughtTask', 'itemName': '{gun}', 'taskIfTrueCondition': 'End', 'taskIfFalseCondition': 'Wait' }},"
            + "{ 'name': 'Wait', 'task': 'EmptyWaitTask', 'waitTime': 99 }");
        Follow(yard, "Game/Pause", "PadStart");
        Follow(yard, "Menu/Shop");
        yard.Run(0.4);
        // The shop opens on the recommended shelf, so the step that follows has a category to
        // change to.
        Assert.Equal(Translated(ShopCategory.Recommend), Title());
        Follow(yard, "Shop/SubMachineCategory");
        Assert.Equal(Translated(ShopCategory.SubMachineGun), Title());
        // The shoulder button does not fulfil this step: the next line finds the same one still
        // current, and only the usual button buys.
        Follow(yard, "Shop/Buy", "PadRightShoulder");
        Follow(yard, "Shop/Buy");
        Assert.Equal([true], ends);

        string Translated(ShopCategory category) => yard.Find<ILocalizationManager>().Translate(ShopShelves.TitleOf(category));

        string Title() => yard.Find<IShopView>().GetViewObject()!.FindNamed("Category")!.Get<Label>().Text;
    }

    /// <summary>
    /// No money is given here, unlike in the test above, and the sum has to be the same before and
    /// after. The lesson is the same, so the steps are too; only the price is lifted.
    /// </summary>
    [Fact]
    public void A_quest_leads_a_beginner_without_money_to_a_gun_that_is_free_this_once()
    {
        using var yard = Yard.WithQuests();
        var (storage, ends) = (yard.Find<IStorageManager>(), yard.Ends());
        string gun = yard.Find<IShopManager>().GetCategoryItems(ShopCategory.SubMachineGun).OfType<WeaponInfo>().MinBy(weapon => weapon.WeaponTier)!.GetName();
        int before = storage.Money;
        yard.Begin($"{{ 'task': 'GuidedShopTask', 'itemName': '{gun}', 'buyCustomScenarioType': 'Yard/Shop', 'equipCustomScenarioType': 'Yard/Shop' }}");
        Follow(yard, "Game/Pause", "PadStart");
        Follow(yard, "Menu/Shop");
        Follow(yard, "Shop/SubMachineCategory");
        Follow(yard, "Shop/Buy");
        yard.Run(0.5);
        Assert.Equal((true, before), (storage.IsItemBought(gun), storage.Money));
        Assert.Equal([true], ends);
    }

    [Fact, NeedsCity]
    public void What_the_tutorial_or_the_next_chapter_gives_is_not_offered_for_money()
    {
        const string Gun = "Weapon/Shotgun/M34";
        using var yard = Yard.City(30);
        // Without this check the refusal at the end could pass simply because the gun was never on
        // offer.
        Assert.True(IsOffered());
        yard.Cheat("mode Tutorial");
        yard.Run(3);
        // Closes whatever holds the game paused, one screen at a time, and gives up after eight so
        // that a stuck screen fails the test instead of hanging it.
        for (int i = 0; i < 8 && yard.IsPaused; i++) yard.Hold("Escape", 0.8);
        yard.In(() => yard.Find<HudTips>().Show(TipType.GuardedBoss));
        var (isNamed, isKickOffered) = (false, false);
        // Both flags are gathered during the whole run, since a tip or a notice may come and go
        // between two looks. The tip has to appear at some time, the notice about the kick at
        // none.
        yard.Run(6, () =>
        {
            isNamed |= yard.Find<HudTips>().Shown?.GetTipName() == TipType.GuardedBoss;
            isKickOffered |= yard.Find<NoticeKey>().Shown?.TitleKey == "Kick";
        });
        Assert.Equal((true, false), (isNamed, isKickOffered));
        yard.Cheat("mode GlobalGame");
        yard.Run(3);
        yard.Cheat("quest pass Main1/4");
        Assert.False(IsOffered());

        // Looks at what the hero can pay for and at what he can't together, so his money doesn't
        // decide the answer.
        bool IsOffered()
        {
            yard.Find<IOffersManager>().GetItems(out var affordable, out var dearer, 1);
            return affordable.Concat(dearer).Any(item => item.GetName() == Gun);
        }
    }

    /// <summary>
    /// The quest is given up with needRestart false and still begins anew, because its ID makes it
    /// a step of the tutorial. The talk has to come back with its pause, and skipping it has to
    /// lift both.
    /// </summary>
    [Fact]
    public void A_step_of_the_tutorial_that_is_given_up_begins_again_with_its_talk()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Talk + "," + Wait,
            id: "Tutorial/BuyKickAbilityQuest");
        yard.SkipTalk();
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: false));
        yard.Run(3);
        var talk = yard.Find<IDialogView>();
        Assert.True(talk.IsActive() && yard.IsPaused);
        yard.SkipTalk();
        Assert.False(talk.IsActive() || yard.IsPaused);
    }

    /// <summary>
    /// Standing at the goal passes the move and the checkpoint behind it. The hero is then put more
    /// than 100 away before the quest is failed, so finding him within 1 of the checkpoint shows
    /// that he was brought back, and the waiting task that he was not sent through the move again.
    /// </summary>
    [Fact]
    public void A_step_of_the_tutorial_goes_on_at_the_last_named_checkpoint_that_was_reached()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'MoveToTask', 'at': [60, 0, -80] }, { 'task': 'ResumeHereTask', 'name': 'Half-way', 'at': [60, 0, -80] }, " + Wait,
            id: "Tutorial/BuyKickAbilityQuest");
        Assert.IsType<MoveToTask>(yard.Quests.CurrentTask);
        yard.Put(60, 0, -80);
        yard.Run(0.5);
        yard.Put(20, 0, 20);
        yard.In(yard.Quests.FailCurrentQuest);
        yard.Run(3);
        Assert.IsType<EmptyWaitTask>(yard.Quests.CurrentTask);
        Assert.True(Vector3.Distance(yard.Place, new(60, 0, -80)) < 1);
    }

    [Fact]
    public void A_talk_that_begins_before_the_last_quest_has_cleared_away_stays_on_the_screen()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Wait);
        // No time runs between giving up the first quest and beginning the second, so whatever the
        // first one clears away later happens while the new talk is already open.
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: true));
        yard.Begin(Talk + "," + Wait);
        yard.Run(3);
        Assert.True(yard.Find<IDialogView>().IsActive());
        yard.SkipTalk();
        Assert.False(yard.IsPaused);
    }

    /// <summary>
    /// The reward lies over the talk, so the first E must not reach the talk. Enter takes the
    /// reward and leaves the talk open, and only then does the same E end it.
    /// </summary>
    [Fact]
    public void The_key_that_goes_on_with_a_talk_waits_until_the_reward_above_it_is_taken()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Talk + "," + Wait);
        var talk = yard.Find<IDialogView>();
        yard.Run(3);
        yard.Cheat("reward Currency/Money 500");
        yard.Run(1);
        yard.Tap("E");
        Assert.True(talk.IsActive());
        yard.Tap("Enter");
        yard.Run(0.5);
        Assert.True(talk.IsActive());
        yard.Tap("E");
        Assert.False(talk.IsActive());
    }

    [Fact]
    public void A_released_lesson_points_at_the_recipe_and_the_workshop_closes_after_it()
    {
        using var yard = Yard.WithQuests();
        var storage = yard.Find<IStorageManager>();
        yard.Cheat("give Craft/Resources/Fiber 4");
        yard.Cheat("give Craft/Resources/Polymer 2");
        // Compared with what he had before, as he may own some kits already; one crafting adds
        // two.
        int before = storage.GetItemCount("Item/SmallMedkit");
        yard.Cheat("lesson Yard/Workshop");
        // The quest lets go of the lesson that is already running, and its long wait keeps it
        // alive, so the closing at the end comes from the lesson and not from the quest's end.
        yard.Begin("{ 'task': 'TutorialManagerReleaseTask', 'scenarioElementKey': 'ScenarioElement/Fight' }, { 'task': 'EmptyWaitTask', 'waitTime': 99 }");
        Follow(yard, "Game/Pause", "Escape");
        Follow(yard, "Menu/CraftPanel", "Enter");
        // Moving down in the list leaves the step as it is; the next line has to choose the item
        // before the lesson goes on.
        Follow(yard, "CraftPanel/ChoseItem", "Down");
        Follow(yard, "CraftPanel/ChoseItem", "Enter");
        Follow(yard, "CraftPanel/CraftItem", "Enter");
        Assert.Equal(before + 2, storage.GetItemCount("Item/SmallMedkit"));
        yard.Run(1);
        yard.Tap("Enter");
        yard.Run(0.5);
        Assert.False(yard.IsPaused);
    }

    [Fact]
    public void A_lesson_ends_with_the_quest_that_gave_it()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'CustomScenarioTask', 'customScenarioType': 'Yard/Basics' }");
        yard.Run(0.2);
        Assert.NotNull(yard.Find<ITutorialManager>().CurrentElement);
        yard.Cheat("quest fail");
        Assert.Null(yard.Find<ITutorialManager>().CurrentElement);
    }

    /// <summary>
    /// Leads from getting in through driving and getting out to the selector, then to the pistol
    /// and its reload. The runs of several seconds cover the time that getting in and out takes.
    /// </summary>
    [Fact]
    public void A_lesson_leads_through_a_drive_to_the_weapon_selector_and_to_a_reload_which_may_come_by_itself()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        // With a full pistol the hint to reload it has to wait.
        yard.Cheat("give Ammo/9mm 60");
        yard.Cheat("give Weapon/Pistol/Pistol9mm");
        yard.Run(3);
        yard.Cheat("give Weapon/SMG/Chick");
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        yard.Cheat("lesson Yard/Car");
        Follow(yard, "Tutorial/GetInCar", "PadY");
        yard.Run(6);
        Assert.Equal("Tutorial/Driving", yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        yard.Hold("W", 1.2);
        yard.Run(3);
        Follow(yard, "Tutorial/GetOutFromCar", "PadY");
        yard.Run(5);
        Assert.Equal("Tutorial/OpenWeaponSelector", yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        yard.Hold("PadRight", 0.5);
        Assert.Equal("Tutorial/SelectPistol", yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        // Whoever leaves it without the pistol is led there again, until a click in the list has put that into his hand.
        yard.Tap("Escape");
        yard.Run(1);
        Assert.Equal("Tutorial/OpenWeaponSelector", yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        yard.Hold("PadRight", 0.5);
        yard.Run(0.1);
        yard.In(() => yard.Find<IWeaponSelectorView>().GetViewObject()!.AllBelow<OwnedWeaponButton>()
            .Single(button => button.Weapon.ShopCategory == ShopCategory.Pistols).Button.Push());
        yard.Run(1);
        Assert.Equal("Tutorial/Reload", yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        Assert.False(yard.Find<IWeaponSelectorView>().IsActive());
        yard.Run(0.5);
        int hinted = 0;
        for (int shot = 0; shot < 14; shot++)
        {
            yard.Hold("MouseLeft", 0.5);
            hinted += yard.Find<TutorialManager>().IsTutorialShowing() ? 1 : 0;
        }
        Assert.Null(yard.Find<ITutorialManager>().CurrentElement);
        // The hint must show at least once, but in no more than 4 of the 14 looks: it waits while
        // the pistol is full and is gone once a reload has come, even one that nobody asked for.
        Assert.InRange(hinted, 1, 4);
    }

    /// <summary>
    /// A car of the same kind stands 3 from the hero, while the lent one is at 95, some 25 away. He
    /// gets into the wrong one first, and the lesson must neither count it nor move on.
    /// </summary>
    [Fact]
    public void A_lesson_counts_only_the_car_that_the_quest_has_lent_and_leads_back_to_it_whoever_gets_out_too_soon()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [95, 0, -60] },"
            + "{ 'task': 'CustomScenarioTask', 'customScenarioType': 'Yard/Car' }");
        Follow(yard, "Tutorial/GetInCar", "E");
        yard.Run(6);
        yard.Hold("W", 0.2);
        Assert.Equal(("Tutorial/GetInCar", false), State());
        yard.Tap("E");
        yard.Run(6);
        Assert.Equal(("Tutorial/GetInCar", false), State());

        // Brings him within 3 of the lent car, and now the same element is shown again.
        yard.Put(92, 0, -60);
        yard.Run(1);
        Assert.Equal(("Tutorial/GetInCar", true), State());
        yard.Tap("E");
        yard.Run(6);
        Assert.Equal(("Tutorial/Driving", true), State());
        // Gets out before he has driven enough, which sends the lesson back a step.
        yard.Tap("E");
        yard.Run(6);
        Assert.Equal(("Tutorial/GetInCar", true), State());

        (string?, bool) State() => (yard.Find<ITutorialManager>().CurrentElement?.UIElementKey, yard.Find<TutorialManager>().IsTutorialShowing());
    }

    /// <summary>
    /// E gets him in and out by turns, so the three looks find him on foot, at the wheel and on
    /// foot again. Each comes 6 seconds after the last tap, when the change is over.
    /// </summary>
    [Fact]
    public void What_walkers_learn_waits_until_the_driver_has_got_out()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        yard.Cheat("lesson WarmUp");
        List<bool> shown = [];
        for (int i = 0; i < 3; i++)
        {
            yard.Run(1);
            shown.Add(yard.Find<TutorialManager>().IsTutorialShowing());
            yard.Tap("E");
            yard.Run(5);
        }
        Assert.Equal([true, false, true], shown);
    }

    [Fact]
    public void Whoever_is_out_of_kits_is_led_to_them_in_the_shop_also_in_the_middle_of_a_lesson()
    {
        using var yard = Yard.WithQuests();
        var storage = yard.Find<IStorageManager>();
        // He must have none at all, so that the 1 at the end can only be the kit bought on the
        // way.
        yard.In(() => storage.SetItemCount("Item/SmallMedkit", 0, forceSave: false));
        yard.Cheat("money 900");
        yard.Cheat("lesson Yard/Basics");
        yard.Run(1);
        yard.Tap("4");
        yard.Run(0.2);
        yard.Tap("T");
        yard.Run(0.5);
        for (int i = 0; i < 2; i++)
        {
            yard.Tap("Enter");
            yard.Run(0.3);
        }
        Assert.Equal(1, storage.GetItemCount("Item/SmallMedkit"));
    }

    /// <summary>Both are on the same key.</summary>
    [Fact]
    public void An_offer_keeps_back_the_one_to_skip_the_lesson_and_no_notice_has_the_key_beside_that()
    {
        using var yard = Yard.WithQuests();
        var (overlay, key, taken) = (yard.Find<ITutorialView>(), yard.Find<NoticeKey>(), 0);
        var standing = new NoticeOffer { Icon = "gift", TitleKey = "Shop", AnswerKey = "GET", IsStanding = true, Accept = () => taken++ };
        yard.Cheat("lesson Yard/Basics");
        yard.In(() => key.Offer(standing));
        yard.Run(15.5);
        Assert.Equal((true, null), (overlay.OffersSkip, key.Holder));
        // Pressed while the skip is offered, the key must not reach the standing offer.
        yard.Tap("T");
        yard.Run(0.2);
        Assert.Equal(0, taken);

        yard.In(() => key.Offer(new() { Icon = "gift", TitleKey = "Shop", AnswerKey = "GET", Seconds = 6, Rank = OfferRank.Urgent, Accept = () => taken++ }));
        yard.Run(0.2);
        Assert.False(overlay.OffersSkip);
        yard.Tap("T");
        yard.Run(0.2);
        // Exactly 1, so the urgent offer was taken and the standing one not along with it.
        Assert.Equal(1, taken);
    }

    [Fact]
    public void A_lesson_names_the_keys_in_use_and_can_be_skipped_after_fifteen_idle_seconds_also_in_a_pause()
    {
        using var yard = Yard.WithQuests();
        var (overlay, ends) = (yard.Find<ITutorialView>(), yard.Ends());
        yard.Cheat("quest start Yard/Lesson");
        // 14.8 seconds are just short of the 15, and with the 0.4 below they make 15.2.
        yard.Run(14.8);
        Assert.False(overlay.OffersSkip);
        yard.Run(0.4);
        Assert.True(overlay.OffersSkip);
        // Holding a key ends the idleness, so the skip is withdrawn and has to wait for another 15
        // seconds, which here run while the game is paused.
        yard.Hold("S", 1.1);
        Assert.Equal(("Kick with F.", true, false), (overlay.Description, yard.IsPaused, overlay.OffersSkip));
        // The sentence names the key of the device used last, so changing the device alone must
        // change the text.
        yard.World.Input.LastDevice = Device.Gamepad;
        yard.Run(15.1);
        Assert.Equal(("Kick with \uE0A1.", true), (overlay.Description, overlay.OffersSkip));
        yard.Hold("PadLeft", 1);
        // A skipped lesson counts as passed: the quest is won, not lost.
        Assert.Equal([true], ends);
        Assert.Equal(("", false), (overlay.Description, yard.IsPaused));
    }

    [Fact]
    public void Nobody_at_the_wheel_is_asked_whether_to_skip_a_lesson_until_he_lets_go_of_the_keys()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        yard.Tap("E");
        yard.Run(6);
        Assert.True(yard.Player.IsPlayerCarDrive());
        var overlay = yard.Find<ITutorialView>();
        yard.Cheat("lesson Yard/Car");
        // 18 seconds are more than the 15, but a held key is no idleness. The count begins only
        // when it is let go, so 15.5 seconds later the skip appears.
        yard.Hold("A", 18);
        Assert.False(overlay.OffersSkip);
        yard.Run(15.5);
        Assert.True(overlay.OffersSkip);
    }

    /// <summary>
    /// A quest that moves on to its next task starts the idle time anew. The first wait ends at 10,
    /// so at 20 only 10 seconds have passed, while at 26 it is 16 and the skip may come.
    /// </summary>
    [Fact]
    public void Whoever_gets_on_in_a_quest_is_not_asked_whether_to_skip_a_lesson()
    {
        using var yard = Yard.WithQuests();
        var overlay = yard.Find<ITutorialView>();
        yard.Cheat("lesson Yard/Basics");
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 10 }, " + Wait);
        yard.Run(20);
        Assert.False(overlay.OffersSkip);
        yard.Run(6);
        Assert.True(overlay.OffersSkip);
    }

    /// <summary>
    /// Waits for the step before to settle, then checks before it taps, so a lesson that stands
    /// elsewhere or has ended fails with the step it expected. What the tap brings about gets its
    /// time only in the next call or run.
    /// </summary>
    private static void Follow(Yard yard, string step, string key = "PadA")
    {
        yard.Run(0.4);
        Assert.Equal(step, yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        yard.Tap(key);
    }
}
