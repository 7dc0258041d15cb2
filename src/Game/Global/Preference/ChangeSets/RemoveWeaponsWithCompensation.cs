/*
 * Takes withdrawn weapons out of the saved counts and the equipped list, one entry of WeaponList
 * at a time, and for each either puts the alternative into the counts or adds the amount to a sum
 * for its currency. The two sums go to AddPayout after the loop, under separate keys.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>A removed weapon. Its owner gets the alternative, or the amount if he has that already.</summary>
public readonly record struct WeaponToRemoveWithCompensation(string WeaponToRemove, string WeaponAlternative, string CurrencyType, int CurrencyAmount);

/// <summary>Removes withdrawn weapons from a save, and notes what is owed to the player for them.</summary>
public sealed class RemoveWeaponsWithCompensation : ChangeSet
{
    public const string CompensationMoneyKey = "CompensationMoneyKey", CompensationGemsKey = "CompensationGemsKey";

    public IReadOnlyList<WeaponToRemoveWithCompensation> WeaponList { get; init; } = [];

    protected override bool ApplyChanges()
    {
        long money = 0, gems = 0;
        var counts = TryRead<Dictionary<string, int>>(BoughtItemsKey, out var saved) ? saved : [];
        foreach (var (weapon, alternative, currency, amount) in WeaponList)
        {
            if (counts.GetValueOrDefault(weapon) <= 0) continue;
            counts.Remove(weapon);
            World.Log.Info("Remove " + weapon);
            ChangeEncryptedPrefs<List<string>>(EquippedWeaponsKey, equipped => equipped.FindAll(name => name != weapon));
            // The counts include alternatives given earlier in this loop, so the order of
            // WeaponList matters: if two owned weapons share one alternative that the player
            // lacks, the first brings it and the second pays its amount.
            if (counts.GetValueOrDefault(alternative) <= 0)
            {
                counts[alternative] = 1;
                World.Log.Info("Add " + alternative);
            }
            else if (currency == CurrencyInfo.Money) money += amount;
            else if (currency == CurrencyInfo.Gems) gems += amount;
            else World.Log.Error("RemoveItemsWithCompensation: Unknown currency compensation");
            Write(BoughtItemsKey, counts);
        }
        AddPayout(CompensationMoneyKey, money);
        AddPayout(CompensationGemsKey, gems);
        return true;
    }
}
