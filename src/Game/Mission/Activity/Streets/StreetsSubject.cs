/*
 * Connects street scenes and random encounters to the game, to a mission and to the content check.
 * The mission gets the managers as components of one holder, and the reports read their state from
 * there, giving an empty text when there is no manager.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Activity.Encounters;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Street scenes, which play without the hero's doing.</summary>
internal sealed class StreetsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Cheats.Add(new EncounterCheat());
        game.Report<RandomEncountersManager>("encounters", encounters => string.Join(", ", encounters?.Running ?? []));
        game.Report<PseudoActivityManager>("scenes", scenes => string.Join(", ", scenes?.Activated.Select(scene => scene.Object.Name) ?? []));
    }

    public override void AddTo(MissionSetup mission)
    {
        var streets = mission.AddHolder("Streets");
        streets.Add(new PseudoActivityManager());
        streets.Add(new StreetScripting());
        streets.Add(new RandomEncountersManager());
    }

    /// <summary>
    /// Reads the plans only for the faults that this records, and passes the names so that
    /// references can be checked too.
    /// </summary>
    public override void AddTo(ContentAudit audit)
        => StreetScenePlan.Read(audit.Content, audit.FaultsOf(StreetScenePlan.File), new(audit.Content, audit.Catalogue));
}
