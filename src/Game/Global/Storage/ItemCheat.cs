/*
 * Finds an item by its exact name, gives it through the storage, equips it if the player then owns
 * it, and answers with the new count. An unknown name throws.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Global.Storage;

internal sealed class ItemCheat() : Cheat("give", "KEY [COUNT]: the hero owns it, and has it equipped where it can be")
{
    protected override string Do(CommandWords words)
    {
        string key = words[0];
        var item = Find<IDatabaseManager>().GetAllInfoByType<IInfo>().FirstOrDefault(info => info.GetName() == key)
            ?? throw new CommandException($"There is no item \"{key}\".");
        var (storage, slots) = (Find<IStorageManager>(), Find<ISlotsManager>());
        int count = (int)words.Number(1, 1);
        // A weapon comes with rounds, as in every reward.
        if (item is ArchetypePackShopInfo or RangeWeaponInfo) storage.GiveReward(new(new(key), count));
        else storage.ChangeItemCount(key, count, false);

        // A weapon that he carries already comes into his hand.
        if (storage.IsItemBought(key) && (item is WeaponInfo || !slots.IsItemEquipped(key))) slots.EquipItem(key);
        return $"{storage.GetItemCount(key)}";
    }
}
