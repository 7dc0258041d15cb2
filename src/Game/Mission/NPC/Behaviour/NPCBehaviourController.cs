using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.NPC.Control;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>The target of an action or a decision.</summary>
public enum NPCTargetType
{
    None,
    Player,
    BestTarget,

    /// <summary>The nearer of the hero and his companion.</summary>
    PlayerOrTeammate,

    /// <summary>The person he points his weapon at.</summary>
    ShootTarget,

    /// <summary>Place where he is going; only for a distance.</summary>
    MovePoint,
}

public abstract class NPCAction : BehaviourAction<NPCBehaviourController>;

public abstract class NPCDecision : BehaviourDecision<NPCBehaviourController>;

/// <summary>Runs the behaviour graph of one person, and holds the state of its actions and decisions.</summary>
public sealed class NPCBehaviourController(NPCController controller, Clock clock) : BehaviourRunner<NPCBehaviourController>, ISubBean
{
    /// <summary>Speed in metres a second from which on he runs, and how much faster he gets his breath back than he loses it.</summary>
    private const float Run = 2.5f, Recovery = 1.5f;

    /// <summary>The height of his eyes, the metres that he keeps from a wall, and the part of its normal from which on it is only a slope.</summary>
    private const float EyeHeight = 1.4f, WallRoom = 1, Slope = 0.68f;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private NPCTargetSelection targets = null!;

    public int ID => controller.Status.NPCID;
    public NPCController Controller => controller;
    public NPCArms Arms => controller.Arms;
    public Vector3 Position => controller.GetNPCPosition();
    public World World => registry.World;
    public double Now => clock.Now;
    public NPCBehaviourType CurrentBehaviourType { get; private set; }

    /// <summary>Seconds for which the graph has run.</summary>
    public float TotalLeadTime { get; private set; }

    /// <summary>The point that a movement action has chosen in this state, and its time.</summary>
    public Vector3? CacheVector { get; set => (field, TimeVectorCached) = (value, clock.Now); }

    public double TimeVectorCached { get; private set; }

    public double EndWanderingTime { get; set; }

    /// <summary>Whether the hero has been told in this state that he is on guarded ground.</summary>
    public bool HasWarnedOff { get; set; }

    /// <summary>Time until which he leaves the door of the hero's car to others, since he did not get there.</summary>
    public double LeavesCarUntil { get; set; }

    /// <summary>Seconds for which he has run, less those in which he has rested since.</summary>
    public float Exertion { get; private set; }

    /// <summary>Cached result of whether his goal is free, and its expiry.</summary>
    internal (bool IsFree, double Until) TargetPointCheck { get; set; }

    /// <summary>Gives him another behaviour. One of the same kind goes on undisturbed.</summary>
    public void SetBehaviourGraph(NPCBehaviourType type, BehaviourGraph<NPCBehaviourController> graph)
    {
        if (type == CurrentBehaviourType && IsInit()) return;
        (CurrentBehaviourType, TotalLeadTime) = (type, 0);
        SetBehaviourGraph(graph);
    }

    public override void ProcessUpdate()
    {
        if (IsInit()) TotalLeadTime += clock.Delta;
        Exertion = controller.Speed > Run ? Exertion + clock.Delta : MathF.Max(0, Exertion - Recovery * clock.Delta);
        base.ProcessUpdate();
    }

    public bool IsHaveTarget() => npcManager.GetBestTargetTransformForNPC(ID) != null;

    /// <summary>Resolves a target type; its transform is null where there is nobody.</summary>
    public NPCTarget Find(NPCTargetType type) => type switch
    {
        NPCTargetType.None => default,
        NPCTargetType.Player => targets.Player,
        NPCTargetType.BestTarget => npcManager.GetBestTargetForNPC(ID),
        NPCTargetType.PlayerOrTeammate => PlayerOrTeammate(),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "That is nobody who could be attacked."),
    };

    public Vector3? FindPosition(NPCTargetType type) => type switch
    {
        NPCTargetType.ShootTarget => Arms.ShootTarget?.Position,
        NPCTargetType.MovePoint => controller.GetMovementPoint(),
        _ => Find(type).Transform?.Position,
    };

    /// <summary>Finds how far a straight way is free: it ends a metre before a wall.</summary>
    /// <param name="from">The ground on which it begins.</param>
    /// <param name="way">Level.</param>
    /// <param name="aside">The direction along that wall which leads on; zero without one.</param>
    public Vector3 FreePartOf(Vector3 from, Vector3 way, out Vector3 aside)
    {
        aside = Vector3.Zero;
        var wall = World.Physics.Ray(from + Vector3.UnitY * EyeHeight, way.Unit(), way.Length(), MissionLayers.FixedGround(World.Layers));
        if (!wall.Found || wall.Normal.Y > Slope) return way;
        aside = Vector3.Cross(Vector3.UnitY, wall.Normal).Unit();
        if (Vector3.Dot(aside, way) < 0) aside = -aside;
        return way.Unit() * MathF.Max(0, wall.Distance - WallRoom);
    }

    /// <summary>Ends a step aside, which belongs to the state that asked for it.</summary>
    protected override void OnStateChange() => (CacheVector, controller.SideInput, HasWarnedOff) = (null, 0, false);

    private NPCTarget PlayerOrTeammate()
    {
        var player = targets.Player;
        if (registry.FindTeammate() is not { } mate) return player;
        bool isPlayerNearer = Vector3.DistanceSquared(Position, player.Transform!.Position)
            < Vector3.DistanceSquared(Position, mate.GetInstancePosition());
        return isPlayerNearer ? player : NPCTargetSelection.TargetOf(mate);
    }
}
