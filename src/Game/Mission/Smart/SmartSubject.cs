/*
 * Sets up what vehicles with behaviour graphs need in a mission: the library of car graphs and the
 * managers of cars, helicopters and submarines, all in one holder. The audit checks the library
 * under the same name that the mission loads.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Smart.Behaviour;
using Halyard.Game.Mission.Smart.Hovering;

namespace Halyard.Game.Mission.Smart;

/// <summary>Vehicles with behaviour graphs.</summary>
internal sealed class SmartSubject : Subject
{
    private const string Behaviours = "cars";

    public override void AddTo(MissionSetup mission)
    {
        var smart = mission.AddHolder("Smart vehicles");
        smart.Add(new BehaviourLibrary<CarBehaviourController>(Behaviours));
        smart.Add(new SmartCarManager());
        smart.Add(new SmartHelicopterManager());
        smart.Add(new SmartSubmarineManager());
    }

    /// <summary>
    /// The enum's names are the list to check, so a new member enters the audit by itself.
    /// </summary>
    public override void AddTo(ContentAudit audit) 
        => BehaviourLibrary<CarBehaviourController>.Check(audit, Behaviours, Enum.GetNames<CarBehaviourType>());
}
