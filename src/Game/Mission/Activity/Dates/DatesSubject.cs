/*
 * Registers the proxy with the game's services and the manager with a mission's holder, so the
 * proxy can outlast the manager.
 */
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Dates;

/// <summary>Dates with Zinnia.</summary>
internal sealed class DatesSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new RelationshipsManagerGlobalProxy());

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Dates").Add(new RelationshipsManager());
}
