/*
 * Changes the count of one item in the storage and answers with the count read back afterwards, so
 * the developer sees the resulting total and not the amount asked for.
 */
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Common.Cheat;

/// <summary>More of one thing; a negative number takes it away.</summary>
internal sealed class GiveCheat(World world, string name, string itemId, int usualAmount)
    : Cheat(world, name, $"[AMOUNT]: {usualAmount} without a number")
{
    protected override string Do(CommandWords words)
    {
        var storage = Find<IStorageManager>();
        storage.ChangeItemCount(itemId, (int)words.Number(0, usualAmount), false);
        return $"{storage.GetItemCount(itemId)}";
    }
}
