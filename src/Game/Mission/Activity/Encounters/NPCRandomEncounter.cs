using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>An encounter with a special person in the crowd, whose coat hangs to one side.</summary>
public sealed class NPCRandomEncounterInfo : BaseRandomEncounterInfo
{
    /// <summary>Probability that a new walker is the one.</summary>
    public float SpawnChance { get; init; }

    /// <summary>Metres from which the map shows him.</summary>
    public float NearPlayerRadius { get; init; } = 40;

    /// <summary>Distance in metres beyond which the encounter ends.</summary>
    public float RemoveNPCFromPedestrianRadius { get; init; } = 300;

    public Key<NPCInfo>[] NpcVariants { get; init; } = [];

    public override BaseRandomEncounterController CreateController() => new NPCRandomEncounterController(this);
}

/// <summary>
/// Waits until the crowd has spawned him, and marks him on the map from the moment when the hero is near until he is beaten or gone.
/// </summary>
internal sealed class NPCRandomEncounterController(NPCRandomEncounterInfo info) : BaseRandomEncounterController, IFactReceiver<PedestrianSpawned>,
    IFactReceiver<HitNPCContainer>
{
    private enum ControllerState { WaitSpawnNPC = 0, CheckNPCState = 1, PointOnNPC = 2, Completed = 3 }

    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;

    private ControllerState currentState;
    private Key<NPCInfo> targetNPC;
    private int targetNpcID = RuntimeIDUtils.UndefinedID;

    /// <summary>The person's position; null once neither the crowd nor the people who think have him alive.</summary>
    private Transform? Target
        => npcManager.IsNPCAlive(targetNpcID) ? npcManager.GetTargetTransform(targetNpcID) : pedestrianManager.GetTargetTransform(targetNpcID);

    public override void Init() { }

    public override bool IsActual() => currentState < ControllerState.Completed && !gameConditionManager.IsQuestActive();

    public override bool NeedSpawnSpecificPedestrian(out Key<NPCInfo> pedestrianName)
    {
        pedestrianName = default;
        if (currentState != ControllerState.WaitSpawnNPC || info.NpcVariants.Length == 0 || Random.Next() > info.SpawnChance) return false;
        pedestrianName = targetNPC = Random.Pick(info.NpcVariants);
        return true;
    }

    public void ReceiveEvent(PedestrianSpawned data)
    {
        if (currentState != ControllerState.WaitSpawnNPC || data.PedestrianName != targetNPC.Name) return;
        (targetNpcID, currentState) = (data.ID, ControllerState.CheckNPCState);
        pedestrianManager.AddLogicForDelete(data.ID, pedestrian => DistanceTo(pedestrian.GetInstancePosition()) > info.RemoveNPCFromPedestrianRadius);
    }

    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data.NPCWasDie && targetNpcID != RuntimeIDUtils.UndefinedID && data.OwnerID == targetNpcID) Complete();
    }

    public override void ProcessFixedUpdate()
    {
        switch (currentState, Target)
        {
            case (ControllerState.CheckNPCState, null):
                (targetNpcID, currentState) = (RuntimeIDUtils.UndefinedID, ControllerState.WaitSpawnNPC);
                break;
            case (ControllerState.CheckNPCState, { } target):
                // Whoever thinks for himself was disturbed, and the hero shall know by whom.
                if (DistanceTo(target.Position) <= info.NearPlayerRadius || !pedestrianManager.IsContainsParentId(targetNpcID))
                    currentState = ControllerState.PointOnNPC;
                break;
            case (ControllerState.PointOnNPC, null):
                Complete();
                break;
            case (ControllerState.PointOnNPC, { } target):
                mapManager.SetMapIcon(targetNpcID, MapIconType.LootNPC, target.Position, target.Rotation);
                break;
        }
    }

    /// <summary>Removes him if he still walks about: a quest begins, and needs the street for itself.</summary>
    public override void DeInit()
    {
        if (targetNpcID == RuntimeIDUtils.UndefinedID) return;
        pedestrianManager.RemoveLogicForDelete(targetNpcID);
        if (pedestrianManager.RemovePedestrianControl(targetNpcID, out var model) == null && npcManager.IsNPCAlive(targetNpcID))
            npcManager.TryRemoveNPCControl(targetNpcID, out _, out model);
        poolManager.ReturnToPool(model);
    }

    private void Complete()
    {
        pedestrianManager.RemoveLogicForDelete(targetNpcID);
        currentState = ControllerState.Completed;
    }

    private float DistanceTo(Vector3 place) => Vector3.Distance(place, playerManager.GetPlayerPosition());
}
