/*
 * Checks that a form is taken off or questioned where a quest or a place forbids it. Each test
 * first changes the form's record in the database of its own yard, then wears the form by command
 * and lets the yard run, so that the game's own guard reacts. The prompt stops the clock, which is
 * why the tests read the clock's scale as well as the health.
 */
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Player;

namespace Halyard.Game.Tests.Mission.Equipment;

public sealed class FormGuardTests
{
    [Theory]
    [InlineData("Enter")]
    [InlineData("Escape")]
    [InlineData("PadB")]
    public void A_form_that_a_quest_forbids_comes_off_however_the_prompt_is_answered(string key)
    {
        using var yard = new Yard();
        var record = yard.Find<IDatabaseManager>().GetInfo<ArchetypeInfo>("Archetype/MonsterMutant");
        // Set by reflection on the record that the database hands out, and before the form is
        // worn.
        typeof(ArchetypeInfo).GetProperty(nameof(record.AllowedInQuests))!.SetValue(record, false);
        yard.Do("wear Archetype/MonsterMutant");
        yard.Run(0.2);
        Assert.Equal((500f, 1f), (yard.Player.GetPlayerMaxHP(), (float)yard.World.Clock.Scale));

        // The oracle answers true to whatever it is asked, which counts as a quest under way.
        yard.Find<IGameConditionManager>().AddCondition(Oracle.Make<IQuestConditions>((_, _) => true));
        yard.Run(0.2);
        Assert.Equal(0, yard.World.Clock.Scale);
        yard.Hold(key, 0.05);
        yard.Run(0.2);
        // Health is the sign of the form here: 500 at most in the mutant's, 100 in his own.
        Assert.Equal((ArchetypeInfo.Default, 100f, 1f), (yard.Player.GetArchetype().GetName(), yard.Player.GetPlayerMaxHP(), (float)yard.World.Clock.Scale));
        yard.Hold("W", 0.5);
        Assert.True(yard.Speed > 1);
    }

    [Theory]
    [InlineData("Archetype/Superhero", true)]
    [InlineData(ArchetypeInfo.Default, false)]
    public void A_form_is_stopped_where_it_is_not_allowed_but_never_his_own(string form, bool isStopped)
    {
        using var yard = new Yard();
        var record = yard.Find<IDatabaseManager>().GetInfo<ArchetypeInfo>(form);
        typeof(ArchetypeInfo).GetProperty(nameof(record.AllowedLocations))!.SetValue(record, new[] { QuestLocationType.External });
        yard.Do("wear " + form);
        yard.Run(0.2);
        // The default form gets the same restriction as the other, yet no prompt may come up for
        // it.
        Assert.Equal(isStopped, yard.Find<IYesNoView>().IsActive());
    }
}
