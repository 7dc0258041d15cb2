using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Generators;

[Singleton]
public sealed class NpcGeneratorManager : Component, INpcGeneratorManager, IFactReceiver<DeadNPCContainer>
{
    /// <summary>Metres around a spawn point in which nobody may stand.</summary>
    private const float SpawnCheckRadius = 1;

    /// <summary>Metres from the hero within which people notice him, with a margin. They come in at a point that is no farther off.</summary>
    private const float NoticeRange = 55;

    /// <summary>Metres from the hero within which nobody comes in, unless there is no other point.</summary>
    private const float ApproachRange = 14;

    /// <summary>Metres from the hero beyond which somebody who has not moved for so many seconds has lost him or his way.</summary>
    private const float StrayRange = 15, StraySeconds = 8;

    /// <summary>Seconds between two looks for strays, each of which takes a ray for every gunman who is far off.</summary>
    private const float LookDelay = 0.5f;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly EventController<NpcGeneratorEvent, NpcGeneratorEventParameters> eventController = new();
    private readonly Dictionary<int, NpcSpawnSlot> npcList = [];

    /// <summary>Where each was seen last before he moved on, and when.</summary>
    private readonly Dictionary<int, (Vector3 Place, double Since)> halts = [];

    /// <summary>People who were removed alive. They are spawned again, or the wave could never end.</summary>
    private readonly Queue<NpcSpawnSlot> owed = new();

    private readonly SlowUpdateProc fetchStraysProc;
    private IReadOnlyList<Standpoint> spawnPoints = [];
    private IGenerator? currentGenerator;
    private int currentNpcCount;
    private bool isActive;

    public NpcGeneratorManager() => fetchStraysProc = new(FetchStrays, LookDelay);

    EventController<NpcGeneratorEvent, NpcGeneratorEventParameters> IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>.Events
        => eventController;

    public int MaxNpcCount { get; set => field = value < 0 ? field : value; } = 20;
    public Wave Wave { get; } = new();

    public void Activate() => isActive = true;

    public void Deactivate() => (isActive, currentGenerator) = (false, null);

    public void SetGenerator(IGeneratableData data)
    {
        ForgetTheGone();
        owed.Clear();
        halts.Clear();
        currentGenerator = data.GetGenerator(World.Random);
        currentNpcCount = currentGenerator.GetAllNPCs();
    }

    public void SetSpawnPosition(IReadOnlyList<Standpoint> positions) => spawnPoints = positions;

    public void ClearAllGeneratedNpc()
    {
        foreach (int id in npcList.Keys) npcManager.ForcedRemoveObjectByID(id);
        npcList.Clear();
        owed.Clear();
    }

    public int GetMaxNPCsInGenerator() => currentGenerator?.GetAllNPCs() ?? 0;

    public void ReceiveEvent(DeadNPCContainer data)
    {
        if (!npcList.Remove(data.OwnerID)) return;
        eventController.RaiseEvent<NpcDied>(new(--currentNpcCount, GetMaxNPCsInGenerator()));
        if (npcList.Count + owed.Count == 0) eventController.RaiseEvent<AllNpcAreOver>(new(0, GetMaxNPCsInGenerator()));
    }

    protected override void OnStep()
    {
        if (isActive) fetchStraysProc.ProceedOnFixedUpdate();
        ForgetTheGone();
        if (!isActive || currentGenerator == null || npcList.Count >= MaxNpcCount || spawnPoints.Count == 0) return;
        if (owed.TryPeek(out var again))
        {
            if (TrySpawn(again)) owed.Dequeue();
        }
        else if (currentGenerator.CurrentSpawnSlot is { } slot && TrySpawn(slot))
        {
            currentGenerator.Next();
            if (!currentGenerator.HasCurrent) eventController.RaiseEvent<NpcGeneratorIsCompleted>(new(currentNpcCount, GetMaxNPCsInGenerator()));
        }
    }

    /// <summary>
    /// Takes those away who stand somewhere far off and neither come nor shoot, so that they come in again. The hero would have to look for the last of a
    /// wave.
    /// </summary>
    private void FetchStrays()
    {
        var hero = playerManager.GetPlayerPosition();
        foreach (int id in npcList.Keys)
        {
            if (registry.Find(id) is not { } npc) continue;
            var place = npc.GetInstancePosition();
            bool isBusy = npc.CurrentState != NPCState.Smart || npc.Status.IsNumb || Vector3.Distance(place, hero) < StrayRange || HasLineOfFire(npc, hero);
            if (isBusy || !halts.TryGetValue(id, out var halt) || Vector3.Distance(halt.Place, place) > 1) halts[id] = (place, Clock.Now);
            else if (Clock.Now > halt.Since + StraySeconds) npcManager.ForcedRemoveObjectByID(id);
        }
    }

    private bool HasLineOfFire(NPCContainer npc, Vector3 hero)
    {
        var chest = Vector3.UnitY * 1.2f;
        return npc.Controller.Arms.IsHaveWeaponWithType(WeaponType.Range) && Vector3.Distance(npc.GetInstancePosition(), hero) < NoticeRange
            && !World.Physics.IsBlocked(npc.GetInstancePosition() + chest, hero + chest, MissionLayers.Cover(World.Layers));
    }

    private void ForgetTheGone()
    {
        foreach (var (id, slot) in npcList)
            if (!npcManager.IsContainsParentId(id) && npcList.Remove(id)) owed.Enqueue(slot);
    }

    /// <summary>Spawns one. False where somebody stands on the selected point.</summary>
    private bool TrySpawn(NpcSpawnSlot slot)
    {
        var hero = playerManager.GetPlayerPosition();
        Standpoint[] near = [.. spawnPoints.Where(spawn => Vector3.Distance(spawn.Position, hero) < NoticeRange)];
        Standpoint[] apart = [.. near.Where(spawn => Vector3.Distance(spawn.Position, hero) > ApproachRange)];
        var point = World.Random.Pick(apart.Length > 0 ? apart : near.Length > 0 ? near : spawnPoints);
        if (World.Physics.Touches(Probe.Sphere(point.Position, SpawnCheckRadius), World.Layers.Mask(MissionLayers.People, MissionLayers.Player)))
            return false;
        int id = slot.BehaviourType == NPCBehaviourType.None
            ? npcManager.SpawnSmartNPC(slot.NPCName, point.Position, point.Rotation)
            : npcManager.SpawnSmartNPC(slot.NPCName, slot.BehaviourType, point.Position, point.Rotation);
        npcManager.SetNPCRemovableInactiveSector(id, false);
        if (slot.Modifier != null) npcManager.SetNPCCurrentHP(id, slot.Modifier.GetHp(Wave));
        npcList.Add(id, slot);
        return true;
    }
}
