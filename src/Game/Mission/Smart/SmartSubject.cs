using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Smart.Behaviour;
using Halyard.Game.Mission.Smart.Hovering;

namespace Halyard.Game.Mission.Smart;

/// <summary>Vehicles whose drivers think for themselves.</summary>
internal sealed class SmartSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var smart = mission.AddHolder("Smart vehicles");
        smart.Add(new CarBehaviours());
        smart.Add(new SmartCarManager());
        smart.Add(new SmartHelicopterManager());
        smart.Add(new SmartSubmarineManager());
    }

    public override void AddTo(ContentAudit audit) => CarBehaviours.Check(audit);
}
