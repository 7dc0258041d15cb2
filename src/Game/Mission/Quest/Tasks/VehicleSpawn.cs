/*
 * Reads a vehicle's description from a task's data on construction, and turns it into an order for
 * VehicleHelper at each call of Spawn. The point is located only then, through the helpers passed
 * in. The owning task supplies the group and behaviour that hold where the data names none.
 */
using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A vehicle to spawn, as a task's file describes it.</summary>
/// <param name="usualGroup">Where the file says nothing.</param>
internal sealed class VehicleSpawn(QuestData data, VehicleGroup usualGroup, CarBehaviourType usualBehaviour = CarBehaviourType.CowardCar)
{
    private readonly Key<VehicleInfo> vehicleName = data.Key<VehicleInfo>("vehicleName");
    private readonly Key<NPCInfo>[] npcNames = data.Keys<NPCInfo>("npcNames");
    private readonly QuestPoint at = data.Point("at");
    private readonly CarBehaviourType carBehaviourType = data.Choice("carBehaviourType", usualBehaviour);
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 2), speedLimit = data.Number("speedLimit", -1);
    private readonly bool ownPaint = data.Flag("ownPaint");

    public VehicleGroup Group { get; } = data.Choice("vehicleGroup", usualGroup);

    /// <summary>
    /// The callback gets the filled order and returns the one to spawn, as SpawnQuestCarTask does
    /// to set FailQuestIfDestroyed; without a callback the order goes out unchanged.
    /// </summary>
    public QuestVehicleStatus Spawn(QuestHelpersContainer helpers, Func<QuestVehicle, QuestVehicle>? more = null)
    {
        var order = new QuestVehicle(vehicleName, helpers.Locate(at), Group)
        {
            NpcNames = npcNames, BehaviourType = carBehaviourType, SpeedLimit = speedLimit, ClearAreaRadius = clearAreaRadius, OwnPaint = ownPaint,
        };
        return helpers.VehicleHelper.SpawnQuestCarAtPosition(more?.Invoke(order) ?? order);
    }
}
