using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Quest;

/// <summary>Hears what becomes of the hero during a quest.</summary>
public interface IQuestAction
{
    void PlayerWasDie();

    void PlayerResurrect();

    void PlayerWasArrested();

    void PlayerGetInVehicleQuestAction(int vehicleId, string vehicleName);

    /// <param name="force">He was pulled out.</param>
    void PlayerGetOutVehicleQuestAction(Vector3 vehiclePosition, bool force);

    void VehicleChangeHPAction(int vehicleId, float health, float maxHealth, DamageType damageType);

    void VehicleWasDestroy(int vehicleId);

    void NpcKilledAction(int id, int killerId, Vector3 position, FractionType fraction, DamageType damageType);

    void NPCWasAttachAerostat(int id);

    void NPCWasDetachAerostat(int id);
}
