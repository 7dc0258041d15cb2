using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The city's robots whom a quest has called. They stay when it is over; robots of its own belong to <see cref="QuestNpcHelper"/>.</summary>
internal sealed class QuestTransformerHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private ITransformerManager transformerManager = null!;

    private readonly List<int> questTransformerIds = [];

    /// <summary>Ids of the quest's transformers that are still there.</summary>
    public IReadOnlyList<int> QuestTransformerIds => questTransformerIds;

    /// <param name="firstStateIsNpc">He stands; else he comes as a car.</param>
    public void SpawnQuestTransformer(Key<TransformerInfo> transformerName, Standpoint point, bool firstStateIsNpc)
    {
        questTransformerIds.Add(firstStateIsNpc ? transformerManager.SpawnTransformRobot(transformerName, point.Position, point.Rotation)
            : transformerManager.SpawnTransformVehicle(transformerName, point.Position, point.Rotation));
    }

    public void RemoveNpcFromQuest(int id, bool forcedRemove)
    {
        if (questTransformerIds.Remove(id) && forcedRemove) transformerManager.ForcedRemoveObjectById(id);
    }

    /// <summary>Drops transformers that have left the hero's part of the city for good.</summary>
    public override void UpdateProcess()
    {
        for (int i = questTransformerIds.Count - 1; i >= 0; i--)
            if (!transformerManager.TryGetPosition(questTransformerIds[i], out _)) questTransformerIds.RemoveAt(i);
    }

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
        => questTransformerIds.Remove(ownerID);

    public override void VehicleWasDestroy(int vehicleID) => questTransformerIds.Remove(vehicleID);

    public override void ResetHelper() => questTransformerIds.Clear();
}
