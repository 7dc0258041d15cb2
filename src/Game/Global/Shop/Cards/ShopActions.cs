/*
 * Turns the state of an item card into the list of its buttons. Of joins what can be got (Buying)
 * with what can be done with a purchased item (Using) and sorts the result. A choice that can't be
 * made now is either left out or returned disabled, so that the player still sees it. Everything
 * is read from the card, which must therefore be complete before it comes here.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop.Cards;

/// <summary>The buttons of the item panel, in order.</summary>
public enum ShopAction
{
    /// <summary>
    /// The order of these members is the order of the buttons, since Of sorts by it.
    /// </summary>
    Buy, Rent, BuyIap, BuyMax, BuyInApp, Equip, Order, BuyAmmo, BuyMaxAmmo, UseAmmunition, Upgrade, Unequip, MorePack, GoToCraft, GoToArena,
}

/// <summary>A button on an item's card.</summary>
/// <param name="Argument">Stands for "{0}" in its text.</param>
public readonly record struct ShopChoice(ShopAction Action, string TextKey, Price? Price = null, bool IsEnabled = true, object? Argument = null);

/// <summary>Decides which buttons a card has.</summary>
public static class ShopActions
{
    public static IEnumerable<ShopChoice> Of(ShopItemInfoView card) => Buying(card).Concat(Using(card)).OrderBy(choice => choice.Action);

    private static IEnumerable<ShopChoice> Buying(ShopItemInfoView card)
    {
        if (card.Pack?.IsMultiReward() == true) yield return new(ShopAction.MorePack, "Shop/Inside");
        if (card.LeadsToWorkshop) yield return new(ShopAction.GoToCraft, "Workshop");
        if (card.LeadsToArena) yield return new(ShopAction.GoToArena, "Shop/ToArena");
        // Whoever has yet to reach the level sees what he is saving for.
        if (card is { IsPurchased: false, IsSuitableLevel: false, IsIap: false, Pack: null, Price.Amount: > 0 })
            yield return new(ShopAction.Buy, "BUY", card.Price, IsEnabled: false);
        // Buying ends here for a card that isn't ready, unless it is a consumable weapon already
        // bought, of which more can be had. It also ends for an owned item that isn't counted, as
        // a second one would be of no use.
        if (!card.IsReady && !(card.IsConsumableWeapon && card.IsPurchased) || card.IsOwned && !card.HasCount) yield break;
        if (card.IsIap)
        {
            yield return new(ShopAction.BuyIap, "Shop/BuyFor", IsEnabled: card.IapPrice != "", Argument: card.IapPrice);
            yield break;
        }

        // No quote leaves the buy button there but disabled, and a price of 0 turns it into an
        // offer to take the item.
        var one = card.Quote(card.Pack != null ? BuyType.BuyPack : BuyType.BuyItem);
        yield return one?.Amount == 0 ? new(ShopAction.Buy, "Take it") : new(ShopAction.Buy, "BUY", one, one != null);
        if (card.Quote(BuyType.Rent) is { } rent)
            yield return new(ShopAction.Rent, "Shop/Rent", rent, Argument: card.Info.RentTimeInSeconds / 60);
        if (card.TopUp?.Price != null && one != null)
            yield return new(ShopAction.BuyInApp, "Shop/BuyFor", card.Price with { Amount = card.TopUpAmount }, Argument: card.TopUp.Price);
        // Offered only if it brings more than the single purchase does.
        if (card.AmountOf(BuyType.BuyMaxItem) > card.AmountOf(BuyType.BuyItem)) yield return Priced(card, ShopAction.BuyMax, "Shop/BuyAll", BuyType.BuyMaxItem);
    }

    private static IEnumerable<ShopChoice> Using(ShopItemInfoView card)
    {
        if (!card.IsPurchased || card.Pack != null) yield break;
        if (card.OrderPrice != null) yield return new(ShopAction.Order, "Shop/Deliver", card.OrderPrice, card.CanOrder);
        if (card.IsModable) yield return new(ShopAction.Upgrade, "Improve");
        if (card is { IsAutoEquipped: false, IsEquipped: false }) yield return new(ShopAction.Equip, "Shop/Equip");

        // The hero always has a form, and something on his first ability key.
        bool isOnlyReplaced = card.Name == ArchetypePackShopInfo.Default || card.Info is AbilityInfo { AbilitySlot: 0 };
        // Weapons with ammo get no such button, as Ammo must be null here.
        if (card is { IsAutoEquipped: false, IsEquipped: true, Ammo: null } && !isOnlyReplaced) yield return new(ShopAction.Unequip, "Shop/Unequip");
        // In a quest that brings its own rounds, the card offers neither boxes nor rounds.
        if (card.Ammo is not { } ammo || card.HasQuestRounds) yield break;
        if (ammo.Boxes > 0) yield return new(ShopAction.UseAmmunition, "Shop/OpenBox", IsEnabled: ammo.ToFull > 0, Argument: ammo.Boxes);
        // More of a consumable weapon is bought with the ordinary buy button, so it has no buttons
        // for rounds.
        if (card.IsConsumableWeapon) yield break;
        yield return Priced(card, ShopAction.BuyAmmo, "Shop/Rounds", BuyType.BuyAmmo) with { Argument = ammo.ClipSize };
        yield return Priced(card, ShopAction.BuyMaxAmmo, "Shop/FillUp", BuyType.BuyMaxAmmo);
    }

    /// <summary>
    /// Without a quote the button stays visible, disabled and without a price.
    /// </summary>
    private static ShopChoice Priced(ShopItemInfoView card, ShopAction action, string textKey, BuyType type)
        => card.Quote(type) is { } price ? new(action, textKey, price) : new(action, textKey, IsEnabled: false);
}
