using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Storage;

/// <summary>Adds an amount of one item; a negative number takes it away.</summary>
internal sealed class GiveCheat(string name, string itemId, int usualAmount)
    : Cheat(name, $"[AMOUNT]: {usualAmount} without a number")
{
    protected override string Do(CommandWords words)
    {
        var storage = Find<IStorageManager>();
        storage.ChangeItemCount(itemId, (int)words.Number(0, usualAmount), false);
        return $"{storage.GetItemCount(itemId)}";
    }
}
