using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Crowd;

/// <summary>Pedestrians.</summary>
internal sealed class CrowdSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("Crowd").Add(new NoCrowd());
}
