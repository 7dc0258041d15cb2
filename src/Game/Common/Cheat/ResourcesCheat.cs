/*
 * Adds the same amount of each craft resource that the database lists; running it again adds it
 * once more.
 */
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Common.Cheat;

internal sealed class ResourcesCheat(World world) : Cheat(world, "resources", $": {Amount} of everything that things are crafted from")
{
    /// <summary>
    /// A constant, because the usage text passed to the base constructor needs it before an
    /// instance exists.
    /// </summary>
    private const int Amount = 500;

    protected override string Do(CommandWords words)
    {
        var storage = Find<IStorageManager>();
        foreach (var resource in Find<IDatabaseManager>().GetAllInfoByType<CraftResourceInfo>()) storage.ChangeItemCount(resource.GetName(), Amount, false);
        return "";
    }
}
