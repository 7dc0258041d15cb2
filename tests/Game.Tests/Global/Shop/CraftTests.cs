/*
 * Checks crafting from the resources that go in to the item that comes out, with the skills that
 * change costs and finds, the notice that something can be made, and the loot that supplies
 * resources. Make takes the player's way through the craft screen and closes the reward, while
 * other steps ask the services directly. Counts are set with Have before each step, so the
 * expected remainders give the cost of a recipe.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Mission.Vehicle.Neighbours;

namespace Halyard.Game.Tests.Global.Shop;

public sealed class CraftTests
{
    private const string Copper = "Craft/Resources/Copper", Steel = "Craft/Resources/Steel", Plastic = "Craft/Resources/Polymer";
    private const string Fibre = "Craft/Resources/Fiber", FeatherIron = "Craft/Resources/RareMaterial";

    [Fact]
    public void Fibre_and_plastic_make_two_tins_and_an_epic_gun_is_made_once()
    {
        const string gun = "Weapon/RobotCar/PistolEpic";
        using var customer = new Customer();
        customer.Have(Fibre, 4);
        customer.Have(Plastic, 2);
        Make(customer, Customer.Tin);
        // One making uses up four fibres and two pieces of plastic for two tins. Nothing is left
        // for another, so the button can no longer be pressed.
        Assert.Equal((2, 0, 0, false), (customer.Count(Customer.Tin), customer.Count(Fibre), customer.Count(Plastic), customer.CanPress("Make")));

        foreach (string resource in (string[])[Copper, Steel, Plastic, FeatherIron]) customer.Have(resource, 100);
        Make(customer, gun);
        var craft = customer.Game.Get<ICraftManager>();
        // There is still enough of everything, as the 80 copper below show, so the refusal comes
        // from owning the gun already.
        customer.Game.Do(() => Assert.False(craft.Craft(craft.GetCraftRecipeByItem(gun)!)));
        Assert.Equal((1, 80, false, false), (customer.Count(gun), customer.Count(Copper), customer.CanPress("Make"), customer.Card(gun).IsEquipped));
    }

    [Fact]
    public void Skills_lower_costs_but_never_to_nothing_and_raise_drops_by_at_least_one()
    {
        using var customer = new Customer();
        var (stats, craft) = (customer.Game.Get<IStatsManager>(), customer.Game.Get<ICraftManager>());
        Assert.Equal(1, craft.GetResourceByStat(1, Copper));
        Learn(StatTypes.LootRareResources + "/lvl1");
        // The skill raises a find of one copper to two, although a small share of one would round
        // away. Fibre is not among the rare resources and stays at one.
        Assert.Equal((2, 1), (craft.GetResourceByStat(1, Copper), craft.GetResourceByStat(1, Fibre)));

        // The four levels add up to 24 % off, which is why each of them is learned and not just
        // the last.
        for (int level = 1; level <= 4; level++) Learn($"{StatTypes.DecreaseCraftResourcesPrice}/lvl{level}");
        Assert.Equal(0.24f, stats.GetStatValue(StatTypes.DecreaseCraftResourcesPrice), 0.001f);
        foreach (string resource in (string[])[Copper, Steel, FeatherIron]) customer.Have(resource, 10);
        Make(customer, CurrencyInfo.Gems);
        // Copper and steel cost six each after the reduction. FeatherIron still costs one, because
        // 24 % off must not bring a cost down to nothing.
        Assert.Equal((4, 4, 9, 25), (customer.Count(Copper), customer.Count(Steel), customer.Count(FeatherIron), customer.Storage.Gems));

        void Learn(string skill)
        {
            // A skill is an item like others: it has to be held before it can be equipped, and it
            // counts only once it is equipped.
            customer.Have(skill, 1);
            customer.Game.Do(() => customer.Game.Get<ISlotsManager>().EquipItem(skill));
        }
    }

    [Fact]
    public void The_notice_names_only_what_can_still_be_made_and_opens_its_recipe()
    {
        using var customer = new Customer();
        var (game, strip) = (customer.Game, customer.Game.Get<IGameNotificationsManager>());
        game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
        // The zero in the middle shows that the notice goes away when the fibre does, and the
        // second three that it comes back.
        foreach (int fibre in (int[])[3, 0, 3])
        {
            customer.Have(Fibre, fibre);
            customer.Have(Plastic, 1);
            game.Wait(100);
            Assert.Equal(fibre > 0 ? 1 : 0, Notices().Count);
        }
        // Accepting the notice opens its recipe, so Make can be pressed without choosing an item
        // first.
        game.Do(() => strip.AcceptGameNotification(Notices()[0].Id));
        customer.Press("Make");
        Assert.Equal(2, customer.Count("Item/StaminaKit"));

        List<GameNotification> Notices()
        {
            List<GameNotification> all = [];
            strip.GetActualNotificationsList(all);
            return all.FindAll(notice => notice.LocalName.Key is "CanCraft");
        }
    }

    [Fact]
    public void Loot_follows_its_table()
    {
        using var customer = new Customer();
        customer.Game.Do(() =>
        {
            // Of 400 rolls about 180 give something, at 1.5 pieces on average. That makes about
            // 270, the middle of the accepted range.
            for (int i = 0; i < 400; i++) customer.Game.Get<IResourceLootManager>().Loot("Bin", "Drop/Prop", VisualEffectType.None, Vector3.Zero);
        });

        // 45 % of the rolls give one or two.
        Assert.InRange(customer.Count(Plastic), 220, 320);
        Assert.Equal(0, customer.Count(Steel));
    }

    /// <summary>
    /// Leaves the craft screen open on the item with the reward closed, so that callers can go on
    /// to ask whether Make can be pressed again.
    /// </summary>
    private static void Make(Customer customer, string item)
    {
        customer.Game.Do(() =>
        {
            customer.Game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu);
            customer.Game.Get<ICraftView>().OpenCraftItem(item);
        });
        customer.Press("Make");
        // The reward appears only when something was made, so a failed making stops the test here.
        Assert.True(customer.Game.Get<IMenuRewardView>().IsActive());
        customer.Game.Do(customer.Game.Get<IMenuRewardView>().Close);
    }
}
