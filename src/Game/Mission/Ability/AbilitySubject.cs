using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Ability;

/// <summary>The rope, climbing, the kick and the hero's other abilities.</summary>
internal sealed class AbilitySubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        mission.AddHolder("Ability").Add(new OnlyAKick());
        mission.Actors.Add(new AbsentAbilityActors());
    }
}
