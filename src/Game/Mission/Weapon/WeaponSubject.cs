using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Shots, blows, explosions and status effects.</summary>
internal sealed class WeaponSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var services = mission.AddHolder("Weapon");
        services.Add(new FistsAndPistol());
        services.Add(new NoExplosions());
        services.Add(new NoStatusEffects());
    }
}
