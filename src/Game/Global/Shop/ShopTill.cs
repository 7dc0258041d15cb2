using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Shop;

/// <summary>Takes payments and grants what was paid for.</summary>
internal sealed class ShopTill : ISubBean
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IRentManager rentManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;

    /// <summary>Takes a price. False, and no change, if the player has too little.</summary>
    public bool SpentCurrency(Price price)
    {
        if (storageManager.GetItemCount(price.Currency) < price.Amount) return false;
        storageManager.ChangeItemCount(price.Currency, -price.Amount, false);
        return true;
    }

    /// <summary>Returns the price of something that could not be had after all.</summary>
    public void GiveBack(Price price) => storageManager.ChangeItemCount(price.Currency, price.Amount, false);

    /// <summary>Lends an item, with its magazine full the first time.</summary>
    public void Lend(ShopItemInfoView card)
    {
        if (card is { IsPurchased: false, Info: RangeWeaponInfo gun }) storageManager.LoadNewGun(gun);
        rentManager.RentItem(card.Name, card.Info.RentTimeInSeconds);
    }

    /// <param name="amount">Of a kit, or rounds of a thrown weapon.</param>
    public void GrantItem(ShopItemInfoView card, int amount)
    {
        rentManager.KeepItem(card.Name);
        if (card.IsConsumableWeapon)
        {
            storageManager.ChangeItemCount(card.Ammo!.Name, amount, false);
            storageManager.SetItemCount(card.Name, 1, false);
            if (card.IsPurchased)
            {
                gameStatisticsManager.SendSimpleEvent(GameStatisticsType.BuyAmmo, 1);
                return;
            }
        }
        else
        {
            // A gun that is given as a prize comes with spare rounds; one that is paid for is only loaded.
            if (card.Info is RangeWeaponInfo { OwnershipType: OwnershipType.Own }) storageManager.SetItemCount(card.Name, 1, false);
            else storageManager.GiveReward(new(new(card.Name), amount), AutoEquip.Nothing);
            if (card.Info is RangeWeaponInfo gun) storageManager.LoadNewGun(gun);
        }

        if (card.Info is WeaponInfo weapon)
        {
            analyticsManager.SendEvent(AnalyticsEventType.WeaponBuyTier, weapon.WeaponTier.ToString());
            analyticsManager.SendEvent(AnalyticsEventType.WeaponBuyType, weapon.AnalyticsCategory);
        }
        if (StatisticOf(card.Info) is { } statistic) gameStatisticsManager.SendSimpleEvent(statistic, 1);
    }

    public void GrantAmmo(ShopItemInfoView card, int rounds)
    {
        storageManager.ChangeItemCount(card.Ammo!.Name, rounds, false);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.BuyAmmo, 1);
    }

    /// <returns>What the reward window shows.</returns>
    public IReadOnlyList<RewardItem> GrantPack(PackInfo pack)
    {
        if (!pack.IsConsumable) storageManager.SetItemCount(pack.GetName(), 1, false);
        return storageManager.GiveRewards(pack.Rewards);
    }

    private static GameStatisticsType? StatisticOf(ShopItemInfo item) => item.ShopCategory switch
    {
        ShopCategory.Body or ShopCategory.Head or ShopCategory.Legs or ShopCategory.Shoes or ShopCategory.Accessory => GameStatisticsType.BuyClothes,
        ShopCategory.VideoCoinItems when item is ClothesInfo => GameStatisticsType.BuyClothes,
        ShopCategory.Items => GameStatisticsType.BuyConsumables,
        ShopCategory.Melee or ShopCategory.Pistols or ShopCategory.SubMachineGun or ShopCategory.MachineGun or ShopCategory.Rifle
            or ShopCategory.ShotGun
            or ShopCategory.Launcher => GameStatisticsType.BuyWeapon,
        ShopCategory.SaleableVehicle => GameStatisticsType.BuyVehicles,
        ShopCategory.Abilities => GameStatisticsType.BuyAbilities,
        ShopCategory.Archetypes => GameStatisticsType.BuyTransformers,
        _ => null,
    };
}
