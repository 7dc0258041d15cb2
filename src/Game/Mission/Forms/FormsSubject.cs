using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Forms;

/// <summary>The hero as a robot, a vehicle or a monster.</summary>
internal sealed class FormsSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.Actors.Add(new AbsentForms());
}
