/*
 * Gathers the twenty hooks of the city and checks that only the last one pays, and that none comes
 * back. The hero is teleported onto each hook in turn, and the collection's count, his purse and
 * the notices are compared before and after. The same check for missing hooks then runs after a
 * visit to another mode and again in a new city from the same save folder, so the folder must
 * outlive both.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Collections;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

[NeedsCity]
public sealed class CollectionTests
{
    [Fact]
    public void The_twentieth_hook_pays_and_no_hook_comes_back_after_a_visit_elsewhere_or_a_restart()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var city = Yard.City(folder))
        {
            var (storage, view) = (city.Find<IStorageManager>(), city.Find<IGameRewardView>());
            (int, int, int, bool) Purse()
                => (storage.Money, storage.Gems, (int)city.Find<IPreferenceManager>().LoadValue("PlayerExperience", 0f), view.IsActive());
            var hooks = Hooks(city);
            Assert.Equal((20, 0), Count(city));
            // Holds money, gems, experience and whether the reward view is open, so one comparison
            // shows that nineteen hooks pay nothing and open nothing.
            var before = Purse();
            foreach (var hook in hooks[..19]) Take(city, hook);
            Assert.Equal((20, 19), Count(city));
            Assert.Equal(before, Purse());
            List<GameNotification> notices = [];
            city.Find<IGameNotificationsManager>().GetActualNotificationsList(notices);
            Assert.Single(notices, notice => notice.ViewParams.Slider is { Enabled: true, Value: 19, MaxValue: 20 });

            Take(city, hooks[19]);
            Assert.Equal((before.Item1 + 40_000, before.Item2 + 40, before.Item3 + 600, true), Purse());
            Assert.Equal(20, city.Find<IAchievementManager>().GetRate(GameStatisticsType.HookCollection));
            // The view is closed before the mode changes, so that it is not left open over the
            // next place.
            city.Find<IGameRewardView>().Close();
            city.Run(0.5);

            // Nor does one after a visit to another place, which lays out its own things.
            city.Cheat("mode Mission/Arena/Boss1");
            city.Run(2);
            city.Cheat("mode GlobalGame");
            city.Run(2);
            AssertGone(city);
        }
        using (var city = Yard.City(folder)) AssertGone(city);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Asks the spawners and not the pickups, so the places are still known once the hooks are
    /// gone.
    /// </summary>
    private static Vector3[] Hooks(Yard city) => [.. city.World.Scenes.FindComponent<PickupSpawnerHelper>()!.PickupSpawners
        .Where(spawner => spawner.PickupName == "Pickup/Collection/Hook").Select(spawner => spawner.Position)];

    private static void Take(Yard city, Vector3 hook)
    {
        using (city.World.Enter()) city.Player.TeleportPlayer(hook, Quaternion.Identity, isForceTeleport: true, delay: 0);
        // Gives the game a few frames to notice that he stands on the hook.
        city.Run(0.1);
    }

    private static (int Total, int Taken) Count(Yard city)
    {
        city.Find<ICollectionManager>().GetCollectionsCountsByType(city.Find<IDatabaseManager>().GetInfo<CollectionInfo>("Collection/Hook"),
            out int total, out int taken);
        return (total, taken);
    }

    private static void AssertGone(Yard city)
    {
        Assert.Equal((20, 20), Count(city));
        List<int> near = [];
        foreach (var hook in Hooks(city))
        {
            // Looks half a unit around each old place, since the count alone would not show a hook
            // that had been laid out again.
            city.Find<IPickupManager>().GetIDsInSphereNonAlloc(hook, 0.5f, near);
            Assert.Empty(near);
        }
    }
}
