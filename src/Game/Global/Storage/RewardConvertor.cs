/*
 * Turns a reward into the entry that a reward window shows, after looking up its info in the
 * database by name. One conversion accepts only shop items and currencies and fills in title and
 * note; the other takes any kind but sets just name, amount and icon. IsCounted needs no instance,
 * and StorageManager also uses it to decide whether a reward adds to a count.
 */
using System.Diagnostics.CodeAnalysis;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Global.Storage;

/// <summary>Converts rewards for display in a reward window.</summary>
public sealed class RewardConvertor : ISubBean
{
    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly ILocalizationManager localizationManager = null!;

    /// <summary>Whether the player can have several of an item, or owns it only once.</summary>
    public static bool IsCounted(IInfo info) => info is RangeWeaponInfo { IsConsumableWeapon: true }
        or not (WeaponInfo or ClothesInfo or VehicleInfo or ComplexItem or ArchetypePackShopInfo or ArchetypeInfo or AbilityInfo);

    /// <summary>Converts a reward. False for one with neither a price nor a picture.</summary>
    public bool TryToRewardItem(Reward reward, [NotNullWhen(true)] out RewardItem? item)
    {
        var info = databaseManager.GetInfo<IInfo>(reward.RewardName.Name);
        // The cast to ITitled relies on this test, so a kind added here must have a title. A
        // rented item shows no amount even if it is counted.
        item = info is ShopItemInfo or CurrencyInfo
            ? new()
            {
                ItemName = info.GetName(),
                Amount = reward.Count,
                Icon = IconOf(info),
                LocalizedTitle = localizationManager.Translate(((ITitled)info).TitleKey),
                IsPlural = IsCounted(info) && info is not ShopItemInfo { OwnershipType: OwnershipType.Rent },
                IsWeaponReward = info is WeaponInfo or AmmoInfo,
                Note = NoteOn(info),
            }
            : null;
        return item != null;
    }

    /// <summary>Converts a reward so that its amount is always shown.</summary>
    public RewardItem ToRewardItemAlwaysPlural(Reward reward)
    {
        var info = databaseManager.GetInfo<IInfo>(reward.RewardName.Name);
        return new() { ItemName = info.GetName(), Amount = reward.Count, Icon = IconOf(info), IsPlural = true };
    }

    private string NoteOn(IInfo info)
    {
        return info switch
        {
            ClothesInfo clothes => Say("Reward/Wear", clothes.TitleKey, ShopShelves.TitleOf(clothes.ShopCategory)),
            ArchetypePackShopInfo form => Say("Reward/Form", form.TitleKey, ShopShelves.TitleOf(form.ShopCategory), form.DescriptionKey),
            CurrencyInfo { TitleKey: CurrencyInfo.RelationshipGirl1 } stories => Say("Reward/Stories", stories.TitleKey),
            _ => "",
        };

        // The keys are translated first and then fill the note's own text: clothes pass their
        // title and the title of their shop shelf to "Reward/Wear".
        string Say(string note, params string[] keys)
            => localizationManager.Translate(new LocalizationManager.String(note, Array.ConvertAll(keys, key => (object?)localizationManager.Translate(key))));
    }

    /// <summary>
    /// Only ToRewardItemAlwaysPlural can get the empty string, since TryToRewardItem turns other
    /// kinds away beforehand.
    /// </summary>
    private static string IconOf(IInfo info) => info switch
    {
        ShopItemInfo item => item.Icon,
        CurrencyInfo currency => currency.RewardIcon,
        _ => "",
    };
}
