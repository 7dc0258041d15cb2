/*
 * Checks how saved times behave when the clock is set far ahead and then back. The first test
 * plays through gifts, property income and dates in a Yard, the second calls TimeUntil directly.
 * Both save into one temporary folder, which Dispose deletes after the yard or game that uses it
 * has been disposed of.
 */
using System.Numerics;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Dates;
using Halyard.Game.Mission.Things.Properties;
using Halyard.Game.Tests.Global;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Things;

public sealed class WrongClockTests : IDisposable
{
    private const string Farm = "Property/Farm";

    private static readonly DateTime Now = new(2027, 3, 1);

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Gifts_incomes_and_dates_wait_a_day_after_a_clock_that_was_years_ahead_and_not_years()
    {
        // The block disposes of the first yard before the second opens the same folder and finds
        // the finished quest there.
        using (var before = new Yard(saveFolder: folder))
            before.Find<IPreferenceManager>().SaveValue(GlobalQuestManager.FinishedQuestsKey, new HashSet<string> { "Relationships/2" });
        using var yard = new Yard(saveFolder: folder);
        using var _ = yard.World.Enter();
        var (gifts, houses, dates) = (yard.Find<IDailyRewardManager>(), yard.Find<PropertyManager>(), yard.Find<RelationshipsManager>());
        houses.UpdatePropertyForManage(new() { PropertyList = [new(new(Farm), default, default, Quaternion.Identity)] });
        yard.Find<IStorageManager>().ChangeItemCount("Currency/Relationship/Girl1", 25, forceSave: false);
        Pass(TimeSpan.FromDays(1000));
        Assert.NotEmpty(gifts.GiveCurrentDayReward());
        yard.Find<IStorageManager>().Money = 60_000;
        Assert.True(houses.BuyProperty(houses.IdOf(Farm)));
        // Finishes dates until none is active, so that the next one has to be waited for.
        for (; dates.TryGetActiveQuest(out string date, out int _); yard.Run(1.5)) dates.OnQuestFinished(date);

        Pass(TimeSpan.FromDays(-1000));
        Assert.Equal((false, 0, false), (gifts.AvailableDailyReward(), houses.GetAllIncomes(), dates.TryGetActiveQuest(out string _, out int _)));
        // The waits were set 1000 days ahead, yet one day after the return all three must be due
        // again.
        Pass(TimeSpan.FromDays(1));
        Assert.Equal((true, 12_600, true), (gifts.AvailableDailyReward(), houses.GetAllIncomes(), dates.TryGetActiveQuest(out string _, out int _)));

        void Pass(TimeSpan time)
        {
            yard.World.Calendar.Skip(time);
            yard.Run(5);
        }
    }

    [Fact]
    public void What_is_due_is_due_no_later_than_it_can_have_been_set()
    {
        using var game = new SavedGame(folder);
        var day = TimeSpan.FromDays(1);
        // With a longest wait of one day, 3 hours stay 3 hours, 3 years shrink to one day and are
        // saved again as Now plus a day, and a time already past stays negative.
        foreach (var (saved, left) in ((DateTime, TimeSpan)[])[(Now.AddHours(3), TimeSpan.FromHours(3)), (Now.AddYears(3), day), (Now - day, -day)])
        {
            game.Preferences.SaveValue("next", saved);
            Assert.Equal(left, game.Preferences.TimeUntil("next", Now, day));
            Assert.Equal(Now + left, game.Preferences.LoadValue("next", Now));
        }
    }
}
