/*
 * Extension methods over a running game that let the tests of rewards and casino read balances,
 * wait for pop-ups, sit through adverts and prepare chance. They move the game's own clock with
 * Wait or Frame and then read its services, so a test calls them in the order in which a player
 * would meet the screens. Plates and Watch also assert that their screen is open, which makes a
 * wrong order fail at that step.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Global.Rewards;

/// <summary>What the tests of rewards and casino do and look at again and again.</summary>
internal static class RewardSteps
{
    public static (int Money, int Gems) Purse(this Visit game) => (game.Storage.Money, game.Storage.Gems);

    /// <summary>
    /// Takes an earlier Purse and subtracts it from the present one, so spending comes out
    /// negative: (100, 5) before and (150, 3) now give (50, -2).
    /// </summary>
    public static (int Money, int Gems) Gained(this Visit game, (int Money, int Gems) before)
        => (game.Storage.Money - before.Money, game.Storage.Gems - before.Gems);

    public static float Experience(this Visit game) => game.Get<IPreferenceManager>().LoadValue("PlayerExperience", 0f);

    public static void Save(this Visit game) => game.Do(game.Get<IPreferenceManager>().EmergencySave);

    public static GameNotification? Notice(this Visit game, string titleKey)
    {
        var notices = new List<GameNotification>();
        game.Get<IGameNotificationsManager>().GetActualNotificationsList(notices);
        // The cast to a nullable makes a missing notice come back as null and not as an empty
        // struct. Two notices with the same key make SingleOrDefault throw.
        return notices.Cast<GameNotification?>().SingleOrDefault(notice => notice!.Value.LocalName.Key?.ToString() == titleKey);
    }

    /// <summary>The amounts on an open pop-up, once they have counted up.</summary>
    public static List<string> Plates<TView>(this Visit game) where TView : BaseRewardView
    {
        game.Wait(1.2);
        Assert.True(game.Get<TView>().IsActive());
        return [.. game.Get<TView>().Object.AllBelow<RewardItemView>().Select(plate => plate.AmountText)];
    }

    /// <summary>Sits the running advert out, or leaves it after a second.</summary>
    public static void Watch(this Visit game, bool toItsEnd)
    {
        game.Wait(1);
        Assert.True(game.Get<PosterScreen>().IsActive());
        if (!toItsEnd) game.Press(Button.Escape);
        // The second waited above comes on top of the full length, so a watched advert is past its
        // end here.
        game.Wait(toItsEnd ? PosterScreen.Seconds : 1);
    }

    public static void Skip(this Visit game, TimeSpan time)
    {
        game.Do(() => game.World.Calendar.Skip(time));
        game.Wait(1.2);
    }

    public static void Press(this Visit game, params Button[] buttons)
    {
        foreach (var button in buttons) game.Press(button);
    }

    /// <returns>The seconds that it took.</returns>
    public static double Until(this Visit game, Func<bool> isThere, double framesPerSecond = 20)
    {
        int frames = 0;
        // The condition is asked before each frame, so one that already holds gives 0. The limit
        // is 30 seconds of game time: 600 frames at 20 a second.
        for (; !isThere(); frames++)
        {
            Assert.True(frames < 30 * framesPerSecond, "It never came.");
            game.World.Frame(1 / framesPerSecond);
        }

        return frames / framesPerSecond;
    }

    /// <summary>Gives a table the first seed with which chance does what the test needs.</summary>
    public static void Rig(this Visit game, GambleType table, Func<RandomSource, bool> fits)
        => game.World.RandomFor(table.TitleKey()).Seed(Enumerable.Range(0, 1_000_000).First(seed => fits(new(seed))));
}
