/*
 * Turns the settings file of a mini-game into its parameter object, through a reader function that
 * the caller hands in. Load does this for play and sends the faults to the log; Check does it for
 * the content audit, drops the results and leaves the faults with the audit. Both share one Read,
 * so a file is judged alike in both, but for the quest names, which Load goes without.
 */
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;

namespace Halyard.Game.Mission.Activity.MiniGames;

/// <summary>Loads the settings of the mini-games: a file for each in content/mini-games.</summary>
internal static class MiniGameRules
{
    /// <summary>Faults are logged.</summary>
    public static T Load<T>(World world, string game, Func<QuestData, T> read)
    {
        var faults = new Faults(PathOf(game));
        var rules = Read(world.Content, game, faults, names: null, read);
        foreach (string fault in faults.All) world.Log.Error(fault);
        return rules;
    }

    public static void Check(ContentAudit audit)
    {
        var names = new QuestNames(audit.Content, audit.Catalogue);
        Check(AtmParameters.Game, AtmParameters.Read);
        Check(TreadmillParameters.Game, TreadmillParameters.Read);
        Check(JailParameters.Game, JailParameters.Read);

        void Check<T>(string game, Func<QuestData, T> read) => Read(audit.Content, game, audit.FaultsOf(PathOf(game)), names, read);
    }

    private static string PathOf(string game) => $"mini-games/{game}.json";

    private static T Read<T>(ContentFolder content, string game, Faults faults, QuestNames? names, Func<QuestData, T> read)
    {
        var data = new QuestData(DataValue.Read(content.PathOf(PathOf(game)), faults), names);
        var rules = read(data);
        // Has to come after read, which takes the fields it knows; before it, they would still
        // count as unread.
        data.Value.FaultUnread();
        return rules;
    }
}
