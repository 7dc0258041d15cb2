using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.NPC.Generators;

[Singleton]
public sealed class NpcGeneratorManager : Component, INpcGeneratorManager, IFactReceiver<DeadNPCContainer>
{
    /// <summary>Metres around a spawn point in which nobody may stand.</summary>
    private const float SpawnCheckRadius = 1;

    [Inject] private INPCManager npcManager = null!;

    private readonly EventController<NpcGeneratorEvent, NpcGeneratorEventParameters> eventController = new();
    private readonly List<int> npcList = [];
    private IReadOnlyList<Transform> spawnPoints = [];
    private IGenerator? currentGenerator;
    private int currentNpcCount;
    private bool isActive;

    EventController<NpcGeneratorEvent, NpcGeneratorEventParameters> IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>.Events
        => eventController;

    public int MaxNpcCount { get; set => field = value < 0 ? field : value; } = 20;
    public Wave Wave { get; } = new();

    public void Activate() => isActive = true;

    public void Deactivate() => (isActive, currentGenerator) = (false, null);

    public void SetGenerator(IGeneratableData data)
    {
        currentGenerator = data.GetGenerator(World.Random);
        currentNpcCount = currentGenerator.GetAllNPCs();
    }

    public void SetSpawnPosition(IReadOnlyList<Transform> positions) => spawnPoints = positions;

    public void ClearAllGeneratedNpc()
    {
        foreach (int id in npcList) npcManager.ForcedRemoveObjectByID(id);
        npcList.Clear();
    }

    public int GetMaxNPCsInGenerator() => currentGenerator?.GetAllNPCs() ?? 0;

    public void ReceiveEvent(DeadNPCContainer data)
    {
        if (!npcList.Remove(data.OwnerID)) return;
        eventController.RaiseEvent<NpcDied>(new(--currentNpcCount, GetMaxNPCsInGenerator()));
        if (npcList.Count == 0) eventController.RaiseEvent<AllNpcAreOver>(new(0, GetMaxNPCsInGenerator()));
    }

    protected override void OnStep()
    {
        if (!isActive || npcList.Count >= MaxNpcCount || spawnPoints.Count == 0 || currentGenerator?.CurrentSpawnSlot is not { } slot) return;
        var point = World.Random.Pick(spawnPoints);
        if (World.Physics.Touches(Probe.Sphere(point.Position, SpawnCheckRadius), World.Layers.Mask(MissionLayers.People, MissionLayers.Player)))
            return;
        int id = slot.BehaviourType == NPCBehaviourType.None
            ? npcManager.SpawnSmartNPC(slot.NPCName, point.Position, point.Rotation)
            : npcManager.SpawnSmartNPC(slot.NPCName, slot.BehaviourType, point.Position, point.Rotation);
        npcManager.SetNPCRemovableInactiveSector(id, false);
        if (slot.Modifier != null) npcManager.SetNPCCurrentHP(id, slot.Modifier.GetHp(Wave));
        npcList.Add(id);
        currentGenerator.Next();
        if (!currentGenerator.HasCurrent) eventController.RaiseEvent<NpcGeneratorIsCompleted>(new(currentNpcCount, GetMaxNPCsInGenerator()));
    }
}
