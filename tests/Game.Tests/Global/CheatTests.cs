/*
 * Runs cheat commands in a menu desk's world and reads the storage or the error they leave behind.
 * Commands change nothing until AreAllowed is set, and even then those that need somebody in play
 * end in a CommandException.
 */
using Halyard.Engine.Development;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Tests.Global;

public class CheatTests
{
    [Fact]
    public void Cheats_work_for_developers_alone_and_only_where_somebody_can_do_it()
    {
        using var desk = new MenuDesk();
        var (storage, commands) = (desk.Get<IStorageManager>(), desk.World.Commands);
        commands.Run("money 1000");
        Assert.Equal(1500, storage.Money);
        commands.AreAllowed = true;
        foreach (string order in (string[])["money 1000", "gems", "coins", "points", "resources"]) commands.Run(order);
        // Money began at 1500 and the same order ran twice, so 2500 shows that the run before the
        // permission added nothing.
        Assert.Equal((2500, 10_020, 50, 27), (storage.Money, storage.Gems, storage.GetItemCount(CurrencyInfo.VideoCoins), storage.SkillPoints));
        Assert.All(desk.Get<IDatabaseManager>().GetAllInfoByType<CraftResourceInfo>(), resource => Assert.Equal(500, storage.GetItemCount(resource.GetName())));
        foreach (string order in (string[])["arrest", "freeze health on", "stars", "teleport 0 0", "quest fail"])
            Assert.Contains("nobody", Assert.Throws<CommandException>(() => commands.Run(order)).Message);
    }
}
