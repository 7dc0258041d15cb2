using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.NPC;

/// <summary>People who see, fight, flee and fall.</summary>
internal sealed class PeopleSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("People").Add(new NoPeople());
}
