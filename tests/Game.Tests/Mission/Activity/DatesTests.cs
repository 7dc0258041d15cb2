/*
 * Checks when dates with the girl become available, how long the rest after them lasts, and when
 * she rings. Progress is prepared by writing a finished quest into a save folder in one yard and
 * opening that folder in the next, so the order of the yards matters. From there points are added,
 * dates are finished through the manager, and the calendar is skipped forward.
 */
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Dates;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class DatesTests
{
    [Fact]
    public void A_stage_opens_with_stories_and_its_quest_and_a_date_is_followed_by_a_rest_that_outlives_the_game()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // This yard exists only to leave the finished quest in the save. It must be disposed
        // before the next one opens the folder.
        using (var yard = new Yard(saveFolder: folder))
            yard.Find<IPreferenceManager>().SaveValue(GlobalQuestManager.FinishedQuestsKey, new HashSet<string> { "Relationships/2" });

        using (var yard = new Yard(saveFolder: folder))
        {
            var dates = yard.Find<IRelationshipsManagerGlobalProxy>();
            yard.Run(1.5);
            Assert.Equal((false, 0f, 5f), (dates.HaveAvailableDateQuests(), dates.GetCurrentRelationship(), dates.GetCurrentStageRelationshipPointsToUnlock()));

            yard.Find<IStorageManager>().ChangeItemCount("Currency/Relationship/Girl1", 25, forceSave: false);
            yard.Run(1.5);
            Assert.True(dates.TryGetActiveQuest(out string quest, out int left));
            Assert.Equal((0, 25f), (left, dates.GetCurrentStageRelationshipPointsToUnlock()));

            // Plain ones and greater ones rest on their own.
            do
            {
                // Finishing whatever is active, round after round, uses up each kind of date until
                // all of them rest.
                using (yard.World.Enter()) yard.Find<RelationshipsManager>().OnQuestFinished(quest);
                yard.Run(1.5);
            }
            while (dates.TryGetActiveQuest(out quest, out left));
            yard.Run(5);
            Assert.False(dates.TryGetActiveQuest(out _, out left));
            // The rest is 45 minutes, or 2700 seconds, and a few of them have passed by now.
            Assert.InRange(left, 2685, 2696);
        }

        using (var yard = new Yard(saveFolder: folder))
        {
            yard.Run(1.5);
            Assert.False(yard.Find<RelationshipsManager>().TryGetActiveQuest(out _, out int left));
            Assert.InRange(left, 2680, 2700);

            // Of the two plain ones always that which has come less often.
            var (dates, quests) = (yard.Find<RelationshipsManager>(), yard.Find<IGlobalQuestManager>());
            foreach (var (seen, wanted) in new[] { ("Date/3", "HardDate/1"), ("HardDate/1", "Date/3"), ("Date/3", "HardDate/1") })
            {
                // Puts the one just seen ahead by one: if the wanted date has come twice, the
                // other is set to three, so the wanted one has come less often.
                quests.SetRepeatCount(quests.Book.Find(seen)!, quests.GetRepeatCount(quests.Book.Find(wanted)!) + 1);
                // Skips exactly the length of a rest, so a date is due again.
                yard.World.Calendar.Skip(TimeSpan.FromMinutes(45));
                yard.Run(1.5);
                Assert.True(dates.TryGetActiveQuest(out string quest, out _));
                Assert.Equal(wanted, quest);
                using (yard.World.Enter()) dates.OnQuestFinished(quest);
            }
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void She_rings_when_a_date_can_be_had_but_not_for_one_that_the_hero_has_come_to_by_himself(bool hasCome)
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var yard = new Yard(saveFolder: folder))
            yard.Find<IPreferenceManager>().SaveValue(GlobalQuestManager.FinishedQuestsKey, new HashSet<string> { "Relationships/1" });
        using (var yard = new Yard(saveFolder: folder))
        {
            yard.Find<IStorageManager>().ChangeItemCount("Currency/Relationship/Girl1", 5, forceSave: false);
            yard.Run(20);
            Assert.True(yard.Find<RelationshipsManager>().TryGetActiveQuest(out string quest, out _));
            // Finishing the date through the manager stands for his having come by himself. The 25
            // seconds after it leave time for a call, which must then not come.
            if (hasCome)
                using (yard.World.Enter()) yard.Find<RelationshipsManager>().OnQuestFinished(quest);
            yard.Run(25);
            Assert.Equal(!hasCome, yard.Find<ICommonGameView>().IsPhonePanelOpened());
        }
        Directory.Delete(folder, recursive: true);
    }
}
