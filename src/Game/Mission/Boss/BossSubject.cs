using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Boss;

/// <summary>Bosses and the city's robots.</summary>
internal sealed class BossSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var bosses = mission.AddHolder("Boss");
        bosses.Add(new NoRobots());
        bosses.Add(new NoBosses());
    }
}
