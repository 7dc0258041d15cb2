using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Things;

/// <summary>Props, pickups, hazard zones and houses to own.</summary>
internal sealed class ThingsSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var things = mission.AddHolder("Things");
        things.Add(new NoProperty());
        things.Add(new NoPickups());
        things.Add(new SafeGround());
    }
}
