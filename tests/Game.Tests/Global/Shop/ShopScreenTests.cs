/*
 * Drives the shop screen as a player would, with pad, keyboard and pointer, and checks focus, card
 * texts, preview and money after the presses. A test builds its own Customer, which carries the
 * running Game, the Shop and the Storage, or a Yard where a real quest is needed, and disposes of
 * it at the end. Views are opened inside Game.Do, then Game.Press moves the focus or confirms, and
 * the result is read from the interface or from storage. Waits stand where a fade, a step of a
 * lesson or a turn of the preview needs time before it can be checked.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Shop.Screen;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Global.Shop;

public sealed class ShopScreenTests
{
    /// <summary>
    /// Walks all shelves with the pad alone and crosses each met item off a list, so an item that
    /// the focus can't reach is left over and fails the test.
    /// </summary>
    [Fact]
    public void A_gamepad_reaches_every_card_and_each_has_a_picture_and_a_preview()
    {
        using var customer = new Customer(services: ServiceLevel.Usual);
        var (game, shop) = (customer.Game, customer.Shop);
        game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop));
        var mannequin = game.World.Scenes.FindComponent<ShopMannequin>(withInactive: true)!;
        // A set, so an item listed under several categories needs to be met only once.
        var unseen = ShopShelves.Categories.SelectMany(shop.GetCategoryItems).ToHashSet();
        // One round for each category is the upper limit; the walk ends sooner once nothing is
        // left to find.
        for (int tab = 0; tab < ShopShelves.Categories.Count && unseen.Count > 0; tab++)
        {
            HashSet<string> onShelf = [];
            // The "is var" part matches anything and only names the item; Add ends the loop,
            // because it returns false as soon as the focus rests on a name already met on this
            // shelf. That covers a list that wraps round as well as one that stops at its last
            // row.
            while (game.World.Interface.Focus.Current!.Object.Get<ItemViewButton>().ItemName is var name && onShelf.Add(name))
            {
                var card = customer.Card(name);
                unseen.Remove(card.Info);
                Assert.True(card.Icon.Contains('/') || card.Info is VehicleColorsInfo, $"{name} has no picture.");
                Assert.True(card.Descr != "", $"{name} has no description.");
                // Exactly one of the two shows the item: either the mannequin is active or the
                // preview manager has a model of its own. Both at once, or neither, fails.
                Assert.NotEqual(mannequin.Object.IsActiveInTree, game.Get<IShopPreviewManager>().GetTargetModel() != null);
                // The mannequin holds a weapon for weapon cards and for no others, so a gun left
                // in its hand by an earlier card is caught here.
                Assert.Equal(card.Info is WeaponInfo, mannequin.Object.IsActive && mannequin.Weapon != null);
                game.Press(Button.PadDown);
            }
            game.Press(Button.PadRightShoulder);
        }
        Assert.Empty(unseen);

        // Read while the shop is still open. After the back key the hour has to differ and no
        // single eye may be left in charge, which shows that the shop has given the picture back
        // to the world.
        float hour = game.World.Picture.Hour;
        game.Press(Button.PadB);
        Assert.Null(game.World.Picture.OnlyEye);
        Assert.NotEqual(hour, game.World.Picture.Hour);
    }

    /// <summary>
    /// The first press goes from the row to the buttons and the second buys. The third lands on
    /// whatever has the focus after the purchase, and that must cost nothing.
    /// </summary>
    [Fact]
    public void After_a_new_gun_a_press_too_many_pays_for_nothing_else()
    {
        using var customer = new Customer();
        customer.Have(CurrencyInfo.Money, 5000);
        customer.LookAt(Customer.Doorbell);
        for (int press = 0; press < 2; press++) customer.Game.Press(Button.PadA);
        // Taken after the purchase and before the surplus press; the last assertion checks that it
        // is below 5000, so the test can't pass when nothing was bought at all.
        int left = customer.Storage.Money;
        customer.Game.Press(Button.PadA);
        Assert.Equal((true, left), (customer.Card(Customer.Doorbell).IsPurchased, customer.Storage.Money));
        Assert.True(left < 5000);
    }

    [Fact]
    public void The_back_key_goes_from_the_buttons_to_the_list_and_only_then_out()
    {
        using var customer = new Customer();
        customer.LookAt(Customer.Doorbell);
        // Remembered before the press, to prove that the first back key returns to this very row
        // and not merely to the list.
        var row = customer.Game.World.Interface.Focus.Current;
        customer.Game.Press(Button.PadA);
        Assert.NotEqual(row, customer.Game.World.Interface.Focus.Current);
        customer.Game.Press(Button.PadB);
        Assert.Equal((row, true), (customer.Game.World.Interface.Focus.Current, customer.Game.Get<IShopView>().IsActive()));
        customer.Game.Press(Button.PadB);
        Assert.False(customer.Game.Get<IShopView>().IsActive());
    }

    [Fact]
    public void The_card_of_an_ability_names_its_key_on_the_device_in_use()
    {
        using var customer = new Customer();
        customer.Have("Kick", 1);
        customer.LookAt("Kick");
        // Up and down again ends on the same card, but makes the pad the device last used; the
        // arrow keys below do the same for the keyboard.
        customer.Game.Press(Button.PadUp);
        customer.Game.Press(Button.PadDown);
        Assert.Contains(KeyCaps.NameOf(Button.PadB, customer.Game.World.Input), Words());
        customer.Game.Press(Button.Up);
        customer.Game.Press(Button.Down);
        Assert.Equal("Use it with F", Words());

        // Single fails unless exactly one label has this name. The narrow spaces (U+2005) are
        // taken out so that the text can be compared with plain words.
        string Words() => customer.Game.World.Scenes.AllComponents<Label>().Single(label => label.Object.Name == "AbilityKey").Plain.Replace("\u2005", "");
    }

    [Fact]
    public void The_names_of_the_shelves_take_the_place_of_the_items_while_the_pointer_is_on_their_icons()
    {
        using var customer = new Customer();
        customer.LookAt(Customer.Doorbell);
        var world = customer.Game.World;
        var items = world.Scenes.AllComponents<ItemViewButton>().First().Object.FindUpwards<ScrollView>()!.Object.Get<Group>();
        var icon = world.Scenes.AllComponents<ItemTypeButton>().First(tab => tab.Category == ShopCategory.Rifle).Button.Area;
        // A spot 900 canvas units to the right of the icon, converted to pixels because the
        // pointer is moved in pixels.
        var aside = world.Interface.ToPixel(icon.Middle + 900 * Vector2.UnitX, icon.Canvas);
        // The tuple is evaluated from left to right, so the pointer goes aside, onto the icon and
        // aside again: items visible, hidden, visible.
        Assert.Equal((1, 0, 1), (Point(aside), Point(world.Interface.PixelOf(icon)), Point(aside)));

        float Point(Vector2 pixel)
        {
            // The wait of 0.2 seconds lets the fade finish, so the opacity read afterwards is
            // exactly 0 or 1.
            world.Input.MovePointer(pixel);
            customer.Game.Wait(0.2);
            return items.Opacity;
        }
    }

    [Fact]
    public void A_newcomer_sees_the_names_of_the_shelves_until_he_does_something()
    {
        using var customer = new Customer();
        var game = customer.Game;
        // ToArray runs the visits one after another. On the first three the items are hidden until
        // a key is pressed; from the fourth on they are visible at once.
        Assert.Equal([(0, 1), (0, 1), (0, 1), (1, 1)], Enumerable.Range(0, 4).Select(_ => Visit()).ToArray());

        (float Before, float After) Visit()
        {
            game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop));
            game.Wait(0.5);
            var items = game.World.Scenes.AllComponents<ItemViewButton>().First().Object.FindUpwards<ScrollView>()!.Object.Get<Group>();
            float before = items.Opacity;
            game.Press(Button.Down);
            game.Wait(0.1);
            float after = items.Opacity;
            // Leaving for the menu makes the next call count as a new visit.
            game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
            return (before, after);
        }
    }

    /// <summary>
    /// Hat1 and the bracelet are his own, Hat4 is only looked at. The figure must show Hat4 in
    /// place of Hat1, while the bracelet, which is not in the way, stays on.
    /// </summary>
    [Fact]
    public void A_hat_is_tried_on_over_what_the_hero_wears_and_in_place_of_his_own()
    {
        const string own = "Clothes/Head/Hat/Hat1", tried = "Clothes/Head/Hat/Hat4", bracelet = "Clothes/Accessory/Bracelet1";
        using var customer = new Customer();
        customer.Game.Do(() => customer.Storage.GiveRewards([new(new(own), 1), new(new(bracelet), 1)]));
        customer.LookAt(tried);
        var figure = customer.Game.World.Scenes.FindComponent<ShopMannequin>()!.Object;
        Assert.Equal((false, true, true), (figure.FindNamed(own) != null, figure.FindNamed(tried) != null, figure.FindNamed(bracelet) != null));
    }

    [Fact]
    public void The_stick_turns_the_preview_alike_at_any_frame_rate_and_it_comes_back()
    {
        using var customer = new Customer();
        var (world, turntable) = (customer.Game.World, customer.Game.Get<IModelPreviewManager>());
        // The same half second of full stick is 15 frames at a rate of 30 and 72 at 144, so a turn
        // counted by frames instead of time would miss the narrow range below.
        foreach (int rate in (int[])[30, 144])
        {
            customer.LookAt(Customer.Doorbell);
            world.Input.Set(Axis.PadRightX, 1);
            world.Run(0.5, rate);
            world.Input.Set(Axis.PadRightX, 0);
            // Released, the turntable still stands near 144 degrees after 1.5 seconds; the 3
            // seconds that follow bring it back to within 10 degrees of the start.
            world.Run(1.5, rate);
            Assert.InRange(turntable.Angles.X, 143, 145);
            world.Run(3, rate);
            Assert.InRange(turntable.Angles.X, -10, 10);
        }
    }

    [Fact]
    public void A_quests_preparation_shows_only_its_shelves_and_leaves_no_trace()
    {
        using var customer = new Customer();
        var canvas = customer.Game.Get<ICanvasManager>();
        // The list limits the shop to these categories: the carbine's row and the Ready button can
        // be pressed, but the Melee tab can't.
        customer.Game.Do(() => canvas.OpenGlobalView(GlobalView.Shop, [ShopCategory.Rifle, ShopCategory.Pistols, ShopCategory.QuestPrepare]));
        Assert.Equal((true, false, true), (customer.CanPress("Weapon/Rifle/Carbine"), customer.CanPress("Melee"), customer.CanPress("Ready")));
        customer.Game.Press(Button.PadRight);
        customer.Game.Press(Button.PadDown);
        Assert.Equal("Ready", customer.Game.World.Interface.Focus.Current!.Object.Name);

        // The back key closes the exchange, and only then the preparation.
        customer.Press("Buy");
        customer.Game.Press(Button.PadB);
        Assert.False(canvas.IsSceneView);
        customer.Game.Press(Button.PadB);
        Assert.True(canvas.IsSceneView);
        // The preparation was closed just before, so this is the ordinary shop, where Melee has to
        // be back and Ready gone.
        customer.LookAt(Customer.Tin);
        Assert.Equal((true, false), (customer.CanPress("Melee"), customer.CanPress("Ready")));
    }

    /// <summary>
    /// Goes through the preparation of a real quest: without a rifle Ready starts nothing, with one
    /// bought the quest runs and the game is no longer paused.
    /// </summary>
    [Fact]
    public void A_real_quest_waits_for_its_gun_and_the_shop_has_no_door_without_a_way_back()
    {
        using var yard = Yard.WithQuests();
        var (shop, ui) = (yard.Find<IShopUIController>(), yard.World.Interface);
        yard.In(() => yard.Find<IStorageManager>().SetItemCount(CurrencyInfo.Money, 5000, false));
        // The ammunition check below rests on infinityAmmo, and the wait of 99 keeps the quest
        // current until the last assertion.
        yard.Begin("{ 'task': 'EquipConcreteTypeWeaponTask', 'infinityAmmo': true }, { 'task': 'EmptyWaitTask', 'waitTime': 99 }",
            "'needPreparation': true, 'weaponRequirement': 'Rifle',");
        yard.Run(0.2);
        Assert.True(ui.Find("Ready")!.IsFocused);
        yard.In(() => shop.OnItemSelect(Customer.Tin));
        // The workshop is not offered here, since going there would leave the preparation with no
        // way back.
        Assert.DoesNotContain(ShopActions.Of(shop.GetItemInfoView(Customer.Tin)), choice => choice.Action == ShopAction.GoToCraft);
        yard.In(shop.OnReadyButtonClicked);
        // Ready was clicked without a rifle, so the quest must not have begun.
        Assert.Null(yard.Quests.CurrentQuest);
        yard.Tap("Escape");
        yard.In(() => shop.Buy("Weapon/Rifle/Carbine", BuyType.BuyItem));
        Assert.DoesNotContain(ShopActions.Of(shop.GetItemInfoView("Weapon/Rifle/Carbine")), choice => choice.Action is ShopAction.BuyAmmo or ShopAction.BuyMaxAmmo);
        yard.Run(0.2);
        yard.In(ui.Find("Ready")!.TakeFocus);
        yard.Tap("Enter");
        yard.Run(0.2);
        Assert.Equal(("Test", false), (yard.Quests.CurrentQuest?.QuestId, yard.IsPaused));
    }

    [Fact]
    public void Bought_offers_keep_their_rows_and_the_focus_until_the_shelf_is_left()
    {
        using var customer = new Customer();
        var game = customer.Game;
        game.Wait(4);
        // Level and both currencies are far above need, so that no offer is refused for want of
        // them.
        customer.Have(CurrencyInfo.Level, 30);
        foreach (string currency in (string[])[CurrencyInfo.Money, CurrencyInfo.Gems]) customer.Have(currency, 5_000_000);
        game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop, [ShopCategory.Discount]));
        foreach (var offer in customer.Shop.GetDiscountItems(true).Keys)
        {
            game.Do(() => customer.Controller.OnItemSelect(offer.GetName()));
            customer.Press("Buy");
            // The row of the bought offer and the tab of the shelf must both outlast the purchase,
            // or the next offers would move under the player's hand.
            Assert.True(customer.CanPress(offer.GetName()) && customer.CanPress("Discount"));
        }
    }

    [Fact]
    public void Whoever_clicks_a_gun_can_go_on_with_keys_and_it_keeps_its_row_once_it_is_his()
    {
        using var customer = new Customer();
        var game = customer.Game;
        foreach (string currency in (string[])[CurrencyInfo.Level, CurrencyInfo.Money]) customer.Have(currency, 50_000);
        game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop, [ShopCategory.Recommend]));
        string[] before = Rows();
        string gun = before.First(name => customer.Card(name).Info is WeaponInfo);
        var row = game.World.Scenes.AllComponents<ItemViewButton>().First(row => row.ItemName == gun).Button;
        game.World.Input.MovePointer(game.World.Interface.PixelOf(row.Area));
        game.Wait(0.1);
        game.Press(Button.MouseLeft);
        // The click has to leave the focus where Enter works, otherwise these two presses would
        // not buy the gun.
        for (int press = 0; press < 2; press++) game.Press(Button.Enter);
        Assert.True(customer.Card(gun).IsPurchased);
        // Rows may be added at the end, but the old ones must keep their order, the bought gun
        // included.
        Assert.Equal(before, Rows().Take(before.Length));

        // Reads the running rows by their height on the screen, since the order in which
        // components are found need not be the order shown.
        string[] Rows() => [.. game.World.Scenes.AllComponents<ItemViewButton>().Where(row => row.IsRunning)
            .OrderByDescending(row => row.Button.Area.Middle.Y).Select(row => row.ItemName)];
    }

    [Fact]
    public void Lessons_lead_through_shop_and_workshop_whatever_else_is_pressed()
    {
        const string gun = "Weapon/SMG/Chick";
        using var customer = new Customer();
        var game = customer.Game;
        customer.Controller.SetFreePrice(gun);
        Follow("Yard/Shop");
        // The gun was made free for the lesson, so the 1500 he starts with is untouched.
        Assert.Equal((1, 1500), (customer.Count(gun), customer.Storage.Money));

        game.Do(game.Get<ICanvasManager>().OpenSceneView);
        // Material for the workshop lesson, given before it begins.
        customer.Have("Craft/Resources/Fiber", 4);
        customer.Have("Craft/Resources/Polymer", 2);
        Follow("Yard/Crafting");
        Assert.Equal(2, customer.Count(Customer.Tin));
        game.Do(game.Get<IMenuRewardView>().Close);
        Assert.True(game.Get<ICanvasManager>().IsSceneView);

        // Plays one lesson by pressing the same four buttons in three rounds, twelve presses in
        // all. Shoulder, down and left try to stray from the path, and A confirms; if one of them
        // got through, three confirmations would not finish the lesson and it would still be
        // active at the end.
        void Follow(string lesson)
        {
            game.Wait(0.5);
            game.Do(() => game.Get<ITutorialManager>().RunCustomScenario(lesson));
            game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
            for (int step = 0; step < 3; step++)
            {
                foreach (var button in (Button[])[Button.PadRightShoulder, Button.PadDown, Button.PadLeft, Button.PadA])
                {
                    game.Wait(0.2);
                    game.Press(button);
                }
            }
            game.Wait(0.2);
            Assert.False(game.Get<IGameConditionManager>().IsTutorialActive());
        }
    }
}
