using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Upkeep;

/// <summary>Removes people in inactive sectors, but for the living who are to stay.</summary>
internal sealed class NpcInInactiveSectorRemover() : PeriodicLogic(1.5f)
{
    [Inject] private INPCManager npcManager = null!;
    [Inject] private ISectorManager sectorManager = null!;

    protected override void Run(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
            if ((npc.RemovableInactiveSector || npc.Status.IsDead) && !sectorManager.IsInActiveSector(npc.GetInstancePosition()))
                npcManager.ForcedRemoveObjectByID(npc.Id);
    }
}

/// <summary>Removes dead people without a ragdoll, such as frozen ones.</summary>
internal sealed class NonRagdollRemover() : PeriodicLogic(1)
{
    [Inject] private INPCManager npcManager = null!;

    protected override void Run(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
            if (npc is { Status: { IsDead: true, IsBrittle: true }, CurrentState: not NPCState.Ragdoll }) npcManager.ForcedRemoveObjectByID(npc.Id);
    }
}

/// <summary>Removes dead ragdolls when their time is up.</summary>
internal sealed class RagdollRemover() : PeriodicLogic(RemoveIntervalInSeconds)
{
    private const float RemoveIntervalInSeconds = 0.5f, DefaultDisappearTime = 5;

    /// <summary>Metres below the surface at which nobody sees the dead any more.</summary>
    private const float MurkyDepth = 3;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private readonly SimpleDirectedVFXParameters puff = new("Death/Vanish");

    protected override void Run(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
        {
            if (!npc.Status.IsDead) continue;
            float time = npc.Info.RagdollDisappearTime > 0 ? npc.Info.RagdollDisappearTime : DefaultDisappearTime;
            var position = npc.Presenter.GetSourcePosition();
            bool hasSunk = waterManager.IsInWater(position, out float surface) && position.Y < surface - MurkyDepth;
            if (!hasSunk && clock.Now - npc.Status.NPCDieTime < time) continue;
            if (npc.Info.ExplodeRagdollAfterDeathType != ExplosionType.None)
                explosionManager.InitExplosion(npc.Id, npc.Info.ExplodeRagdollAfterDeathType, position);
            // Dust covers the moment, so that no body pops out of the picture.
            puff.Set(position, Vector3.UnitY);
            if (npc.Presenter.GetModel().IsActive) vfxManager.EmitEffect(puff);
            npcManager.ForcedRemoveObjectByID(npc.Id);
        }
    }
}

/// <summary>Removes the farthest guard who was out of sight for long, while the city is full.</summary>
internal sealed class InvisibleGuardNPCRemover() : PeriodicLogic(10)
{
    private const float UnseenSeconds = 30;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;

    protected override void Run(NPCRegistry people, Clock clock)
    {
        if (!gameConditionManager.MaxNpcInGameReached()) return;
        NPCStatus? farthest = null;
        foreach (var npc in people)
        {
            if (npc.Status is not { IsGuard: true, OutCameraFrustumTimeInSeconds: >= UnseenSeconds } guard) continue;
            if (transformerManager.IsTransformer(npc.Id) || questDataAdapter.IsIDQuestNPC(npc.Id)) continue;
            if (farthest == null || guard.SqrDistanceToPlayer > farthest.SqrDistanceToPlayer) farthest = guard;
        }

        if (farthest != null) npcManager.ForcedRemoveObjectByID(farthest.NPCID);
    }
}

/// <summary>
/// Removes bystanders whom a hero in a hurry has startled and left behind, the farthest first. In a full city they would keep the streets before him empty.
/// </summary>
internal sealed class LeftBehindRemover() : PeriodicLogic(0.2f)
{
    /// <summary>Seconds and metres after which somebody out of sight is left behind.</summary>
    private const float UnseenSeconds = 1, Left = 35;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;

    protected override void Run(NPCRegistry people, Clock clock)
    {
        if (playerManager.GetPlayerVelocity().Flat().Length() < Vicinity.Hurry || !gameConditionManager.MaxNpcInGameReached()) return;
        NPCContainer? farthest = null;
        foreach (var npc in people)
            if (IsLeft(npc) && (farthest == null || npc.Status.SqrDistanceToPlayer > farthest.Status.SqrDistanceToPlayer)) farthest = npc;
        if (farthest != null) npcManager.ForcedRemoveObjectByID(farthest.Id);
    }

    private bool IsLeft(NPCContainer npc)
        => npc is { CurrentState: NPCState.Smart, RemovableInactiveSector: true, Info.Fraction: FractionType.Civilian, Status: { IsDead: false, IsGuard: false } status }
            && status is { OutCameraFrustumTimeInSeconds: >= UnseenSeconds, SqrDistanceToPlayer: > Left * Left } && !status.IsTeammate()
            && npc.BehaviourController.CurrentBehaviourType is NPCBehaviourType.Running or NPCBehaviourType.CommonNPCBehavior or NPCBehaviourType.Cower
            && !questDataAdapter.IsIDQuestNPC(npc.Id);
}

/// <summary>Returns people who have calmed down to the crowd, unless a wave or a quest keeps them.</summary>
internal sealed class CrazyNpcToPedestrianConverter() : PeriodicLogic(ConvertIntervalInSeconds)
{
    private const float ConvertIntervalInSeconds = 2;
    private static readonly RangedFloat TimeReturnToPedestrian = new(5, 10);

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private readonly List<string> statuses = [];

    protected override void Run(NPCRegistry people, Clock clock)
    {
        foreach (var npc in people)
        {
            // A constable who kept out of a quest's fight has his duty again once the hero is wanted.
            if (npc is { CurrentState: NPCState.Smart, BehaviourController.CurrentBehaviourType: NPCBehaviourType.TakeCover }
                && !pedestrianManager.PassesBy(npc.Info.Fraction))
                npcManager.SetBehaviour(npc.Id, npc.Status.DefaultBehaviour);
            if (npc is not { CurrentState: NPCState.Smart, RemovableInactiveSector: true } || !IsCalm(npc.BehaviourController)) continue;
            if (IsSearching(npc) || !pedestrianManager.CanTakeOver(npc.GetInstancePosition())) continue;
            statusEffectManager.GetStatuses(npc.Id, statuses);
            if (statuses.Count == 0 && npcManager.TryRemoveNPCControl(npc.Id, out var status, out var model))
                pedestrianManager.AddPedestrianControl(status, model);
        }
    }

    /// <summary>Whether he is one of the police, who don't go home while they look for the hero.</summary>
    private bool IsSearching(NPCContainer npc) => npc.Info.Fraction == FractionType.Police && !policeManager.IsOutranked(npc.Info)
        && policeManager.IsInSearchRadius(npc.GetInstancePosition());

    private static bool IsCalm(NPCBehaviourController behaviour) => behaviour.CurrentBehaviourType switch
    {
        NPCBehaviourType.Running => TimeReturnToPedestrian.InRange(behaviour.TotalLeadTime),
        NPCBehaviourType.CommonNPCBehavior or NPCBehaviourType.Cower or NPCBehaviourType.TakeCover
            => behaviour.TotalLeadTime > TimeReturnToPedestrian.MinValue && !behaviour.IsHaveTarget(),
        _ => false,
    };
}
