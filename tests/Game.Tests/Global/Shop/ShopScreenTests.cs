using Halyard.Engine.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Shop.Screen;

namespace Halyard.Game.Tests.Global.Shop;

public sealed class ShopScreenTests
{
    [Fact]
    public void A_gamepad_reaches_every_card_and_each_has_a_picture_and_a_preview()
    {
        using var customer = new Customer();
        var (game, shop) = (customer.Game, customer.Shop);
        game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop));
        var mannequin = game.World.Scenes.FindComponent<ShopMannequin>(withInactive: true)!;
        var unseen = ShopShelves.Categories.SelectMany(shop.GetCategoryItems).ToHashSet();
        for (int tab = 0; tab < ShopShelves.Categories.Count && unseen.Count > 0; tab++)
        {
            HashSet<string> onShelf = [];
            while (game.World.Interface.Focus.Current!.Object.Get<ItemViewButton>().ItemName is var name && onShelf.Add(name))
            {
                var card = customer.Card(name);
                unseen.Remove(card.Info);
                Assert.True(card.Icon.Contains('/') || card.Info is AbilityInfo or VehicleColorsInfo, $"{name} has no picture.");
                Assert.True(card.Descr != "", $"{name} has no description.");
                Assert.NotEqual(mannequin.Object.IsActiveInTree, game.Get<IShopPreviewManager>().GetTargetModel() != null);
                Assert.Equal(card.Info is WeaponInfo, mannequin.Object.IsActive && mannequin.Weapon != null);
                game.Press(Button.PadDown);
            }
            game.Press(Button.PadRightShoulder);
        }
        Assert.Empty(unseen);

        float hour = game.World.Picture.Hour;
        game.Press(Button.PadB);
        Assert.Null(game.World.Picture.OnlyEye);
        Assert.NotEqual(hour, game.World.Picture.Hour);
    }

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
        foreach (int rate in (int[])[30, 144])
        {
            customer.LookAt(Customer.Doorbell);
            world.Input.Set(Axis.PadRightX, 1);
            world.Run(0.5, rate);
            world.Input.Set(Axis.PadRightX, 0);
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
        customer.LookAt(Customer.Tin);
        Assert.Equal((true, false), (customer.CanPress("Melee"), customer.CanPress("Ready")));
    }
}
