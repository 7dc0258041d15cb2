using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Modules;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Modules;

/// <summary>The base of modules that implement one capability of people. Each tracks the people that the manager has announced.</summary>
public abstract class SmartNpcModule : Component, IEntityManagerModule<NPCContainer>, ICheckID
{
    private readonly Dictionary<int, NPCContainer> npcContainerDictionary = [];

    public void AddEntity(NPCContainer entity)
    {
        if (npcContainerDictionary.TryAdd(entity.Id, entity)) AddEntityHandler(entity);
    }

    public void RemoveEntity(NPCContainer entity)
    {
        if (npcContainerDictionary.Remove(entity.Id)) RemoveEntityHandler(entity);
    }

    public bool IsContainsParentId(int id) => npcContainerDictionary.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(npcContainerDictionary, center, radius, withIDs);

    public Vector3 GetInstancePosition(int id) => Find(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    protected NPCContainer? Find(int id) => npcContainerDictionary.GetValueOrDefault(id);

    protected virtual void AddEntityHandler(NPCContainer entity) { }

    protected virtual void RemoveEntityHandler(NPCContainer entity) { }
}

/// <summary>The base of modules with which the hero knocks people over.</summary>
public abstract class KnockingNpcModule : SmartNpcModule, IEntityProcessor
{
    [Inject] private IPlayerManager playerManager = null!;

    protected IPlayerManager PlayerManager => playerManager;

    public EntityType GetTargetType() => EntityType.NPC;

    /// <summary>Makes him limp and keeps him so. None for a robot, for somebody unknown, and for somebody frozen, who breaks instead.</summary>
    protected NPCContainer? KnockDown(int id)
    {
        if (Find(id) is not { Info.IsTransformer: false } npc || npc.TryShatter(playerManager.GetPlayerID())) return null;
        npc.SetNextState(NPCState.Ragdoll);
        npc.KeepDown();
        return npc;
    }

    /// <summary>Makes him limp so that he can be taken somewhere. None also for an actor, whom the story needs at his place.</summary>
    protected NPCContainer? CarryOff(int id) => Find(id) is { Status.IsActor: true } ? null : KnockDown(id);
}
