/*
 * Hooks the mini-games into the game at two points: the content audit, which checks their
 * settings, and the setup of a mission, which creates what runs, controls and shows them.
 * Processors and their helpers share one holder, while control modes join the mission's actors.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;

namespace Halyard.Game.Mission.Activity.MiniGames;

/// <summary>The mini-games of the city.</summary>
internal sealed class MiniGameSubject : Subject
{
    public override void AddTo(ContentAudit audit) => MiniGameRules.Check(audit);

    public override void AddTo(MissionSetup mission)
    {
        var games = mission.AddHolder("MiniGames");
        games.Add(new AdditionalActivityActorManager());
        games.Add(new AtmProcessor());
        mission.Actors.Add(new AtmHackingActor());
        // This view goes straight onto the mission's canvas; the other three each get a named
        // screen of their own.
        ATMHackingView.AddTo(mission.Canvas);
        games.Add(new TreadmillProcessor());
        games.Add(new TreadmillScripting());
        mission.Actors.Add(new TreadmillActor());
        TreadmillView.AddTo(mission.Screens.AddScreen("Treadmill"));
        games.Add(new JailEscapeProcessor());
        mission.Actors.Add(new JailEscapeActor());
        JailEscapeView.AddTo(mission.Screens.AddScreen("Escape"));
        mission.Actors.Add(new PrisonerPlayerActor());
        PrisonView.AddTo(mission.Screens.AddScreen("Prison"));
    }
}
