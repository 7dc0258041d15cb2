using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>Turrets that come out of the ground when an enemy is near.</summary>
internal sealed class TurretSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var turrets = mission.AddHolder("Turrets");
        turrets.Add(new StaticTurretManager());
        turrets.Add(new TurretSpawns());
    }
}
