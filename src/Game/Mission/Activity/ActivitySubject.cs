using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity;

/// <summary>Mini-games, the jail and what else happens beside the quests.</summary>
internal sealed class ActivitySubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoDates());

    public override void AddTo(MissionSetup mission)
    {
        mission.AddHolder("Activity").Add(new NoActivities());
        mission.Actors.Add(new ShortSentence());
    }
}
