/*
 * Adds 500 of each craft resource in the database to what the player already has, through the
 * storage, which caps a count at the largest int.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Storage;

internal sealed class ResourcesCheat() : Cheat("resources", $": {Amount} of everything that things are crafted from")
{
    private const int Amount = 500;

    protected override string Do(CommandWords words)
    {
        var storage = Find<IStorageManager>();
        foreach (var resource in Find<IDatabaseManager>().GetAllInfoByType<CraftResourceInfo>()) storage.ChangeItemCount(resource.GetName(), Amount, false);
        return "";
    }
}
