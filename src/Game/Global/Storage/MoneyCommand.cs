/*
 * Adds the signed amount to the stored money inside the entered world, so a negative amount takes
 * money away.
 */
using Halyard.Engine.Development;

namespace Halyard.Game.Global.Storage;

internal sealed class MoneyCommand(Engine.World world, IStorageManager storageManager) : Command("money", "AMOUNT: gives or takes money")
{
    public override string Run(CommandWords words)
    {
        using var _ = world.Enter();
        storageManager.Money += (int)words.Number(0);
        return "";
    }
}
