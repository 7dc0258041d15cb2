using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Boss;

/// <summary>Bosses and the city's robots.</summary>
internal sealed class BossSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("Boss").Add(new NoRobots());
}
