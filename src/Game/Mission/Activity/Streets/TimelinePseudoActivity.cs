using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>
/// A street scene in which people act out a timeline without behaviour of their own. Whatever disturbs one of them ends the scene: everybody gets a
/// behaviour, and the <see cref="INPCManager"/> owns them from then on.
/// </summary>
public class TimelinePseudoActivity : PseudoActivity
{
    private const float DefaultTimeBeforeNewAttemptToCreate = 45, QualityConfigWeightPerSpawnPoint = 1;

    /// <summary>Metres within which the player would notice people who appear before his eyes.</summary>
    private const float NoticeDistance = 90;

    /// <summary>Seconds after an arrival in which the street may still fill before his eyes.</summary>
    private const float ArrivalSeconds = 1;

    private static readonly ForceCheckParameters ForceCheck = new(BigMassForceMultiplier: 4, MinVelocityMagForBigMassMultiplier: 0.2f);

    private readonly List<NpcContainer> npcContainers = [];
    private readonly List<BattlefieldMemberInfo> battlefieldMembers = [];
    private PseudoDynamicObject[]? pseudoActivityObjects;
    private double lastTimeFailedToCreate = double.NegativeInfinity;

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private PDOManager props = null!;

    /// <summary>Player of its timeline, on the same object, which is the stage.</summary>
    public required TimelinePlayer Player { get; init; }

    public NpcSpawnPoint[] SpawnPoints { get; init; } = [];

    /// <summary>Metres within which the hero disturbs the scene by his mere presence, unless he only drives past; 0 for never.</summary>
    public float DistanceToTrigger { get; init; }

    /// <summary>When it may begin. One that plays goes on.</summary>
    public DaySpan Hours { get; init; }

    /// <summary>The scene plays when a number drawn from 0 to 1 lies in this range.</summary>
    public RangedFloat ChanceToActivate { get; init; } = new(0, 1);

    /// <summary>Seconds after a draw that went wrong.</summary>
    public float TimeBeforeNewAttemptToCreate { get; init; } = DefaultTimeBeforeNewAttemptToCreate;

    public float QualityConfigExtraWeight { get; init; }

    /// <summary>Where the props stand that the scene is about. It ends when somebody knocks one over, and does not begin while one lies about.</summary>
    public Vector3[] PropPlaces { get; init; } = [];

    public override float GetQualityConfigWeight() => QualityConfigExtraWeight + QualityConfigWeightPerSpawnPoint * SpawnPoints.Length;

    public override bool NeedToActivate()
    {
        if (!Hours.Has(World.Picture.Hour) || !IsPDOIsValidated()) return false;
        // Nobody shall see a scene come out of thin air, unless he has come out of it himself.
        if (Clock.Now - lastTimeFailedToCreate < TimeBeforeNewAttemptToCreate || (SecondsInRange > ArrivalSeconds && WouldBeNoticed)) return false;
        if (ChanceToActivate.InRange(World.RandomFor("Street scenes").Next())) return true;
        lastTimeFailedToCreate = Clock.Now;
        return false;
    }

    public override void Activate()
    {
        Object.IsActive = true;
        foreach (var point in SpawnPoints) SpawnNpc(point);
        Player.Play();
    }

    public override void Deactivate()
    {
        Player.Stop();
        foreach (var npc in npcContainers)
        {
            poolManager.ReturnToPool(Free(npc));
        }
        npcContainers.Clear();
        Object.IsActive = false;
    }

    // Who is there.

    public override bool IsContainsParentId(int id) => Find(id) != null;

    public override void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        foreach (var npc in npcContainers)
            if (Vector3.Distance(npc.Presenter.Transform.Position, center) <= radius) withIDs.Add(npc.Status.NPCID);
    }

    public override void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        foreach (var npc in npcContainers) presenters.Add(npc.Status.NPCID, npc.Presenter);
    }

    public override Transform? GetTargetTransform(int id) => Find(id)?.Presenter.Transform;

    public override int GetNpcCount() => npcContainers.Count;

    public override bool IsHitTargetLivelyAndNotDead(int id) => true;

    // What happens to them.

    public override void Disturb(int id) => TransferControlOverNpcs();

    public override void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (!ModelUtils.FellsWalker(collision, GetTargetTransform(ownerID), ForceCheck)) return;
        TransferControlOverNpcs();
        universalDialer.Dial<ICollisionEnterManager>(ownerID).CollisionEnter(ownerID, otherID, collision);
    }

    /// <summary>Trespass concerns only the owners of the ground, and the fights of a quest concern neither gangs of the streets nor patrols.</summary>
    public override void IDInBattlefield(int objID, int bfID)
    {
        if (Find(objID) is { } actor && pedestrianManager.PassesBy(actor.Status.NPCInfo.Fraction)) return;
        battlefieldMembers.Clear();
        battlefieldManager.GetBattlefieldMembers(bfID, battlefieldMembers);
        if (battlefieldMembers is [{ SourceType: BfSourceType.PlayerInDangerArea }]
            && (dangerAreaManager.GetActiveDangerAreaFraction() is var owners
            && (owners == FractionType.Player || owners != Find(objID)?.Status.NPCInfo.Fraction))) return;
        TransferControlOverNpcs(asBystanders: true);
    }

    public override void ClearAreaFromObject(int id) => Deactivate();

    protected override void OnFrame()
    {
        bool isNear = DistanceToTrigger > 0 && playerManager.HasComeTo(Transform.Position, DistanceToTrigger);
        if (isNear || Array.Exists(PseudoActivityObjects, static prop => prop.IsDynamic))
        {
            TransferControlOverNpcs();
            return;
        }
        foreach (var npc in npcContainers)
            fakeShadowManager.DrawShadow(npc.Status.NPCID, new(npc.Presenter.Transform), npc.Presenter.ModelHelperInstance.ShadowSettings);
    }

    private bool WouldBeNoticed => Vector3.Distance(Transform.Position, playerManager.GetPlayerPosition()) < NoticeDistance
        && cameraManager.Sees(Transform.Position + Vector3.UnitY);

    private NpcContainer? Find(int id)
    {
        foreach (var npc in npcContainers)
            if (npc.Status.NPCID == id) return npc;
        return null;
    }

    private PseudoDynamicObject[] PseudoActivityObjects => pseudoActivityObjects ??= [.. PropPlaces.Select(props.FindAt).OfType<PseudoDynamicObject>()];

    private bool IsPDOIsValidated() => Array.TrueForAll(PseudoActivityObjects, static prop => prop is { IsShown: true, IsDynamic: false });

    private void SpawnNpc(NpcSpawnPoint point)
    {
        var status = npcManager.CreateStatus(World.RandomFor("Street scenes").Pick(point.NpcNames).Name, point.NPCBehaviourType);
        var model = poolManager.GetFromPool(NPCModels.Get(status), Transform.Position, Transform.Rotation);
        var presenter = poolManager.GetFromPool<TimelineNPCPresenter>(TimelineNPCPresenter.Template, Transform.Position);
        presenter.Setup(context, model, status);
        if (!point.Weapon.IsNone) presenter.PlaceWeaponInHand(databaseManager.GetInfo(point.Weapon));
        var stuff = point.Stuff == "" ? null : poolManager.GetFromPool(NPCModels.Accessory(point.Stuff));
        stuff?.SetParent(presenter.GetAnimator().GetBone("Grip.R"), keepWorldPose: false);
        stuff?.Transform.Reset();
        npcContainers.Add(new(status, point.DontTransferToSmartNpc, presenter, stuff));
        Player.Cast(point.Role, presenter.Object);
    }

    /// <summary>Takes away what carries him and what he holds, and gives his body.</summary>
    private SceneObject Free(NpcContainer npc)
    {
        var model = npc.Presenter.GetModel();
        poolManager.ReturnToPool(npc.Stuff);
        poolManager.ReturnToPool(npc.Presenter.Object);
        return model;
    }

    private void TransferControlOverNpcs(bool asBystanders = false)
    {
        // The timeline gives the bodies back first, in the pose that they have.
        foreach (var thing in Player.StopAndLeave(Object.Parent)) thing.Add(new LeftBehind());
        for (int i = npcContainers.Count - 1; i >= 0; i--)
        {
            var npc = npcContainers[i];
            if (npc.DontTransferToSmartNpc) continue;
            npcContainers.RemoveAt(i);
            var model = Free(npc);
            if (asBystanders || pedestrianManager.KeepsOut) npcManager.TakeControlAboveBystander(model, npc.Status);
            else npcManager.TakeControlAboveNPC(model, npc.Status);
        }
        factManager.SendEvent(new SpecialPseudoActivityTriggered(Group));
        Deactivate();
    }

    private sealed record NpcContainer(NPCStatus Status, bool DontTransferToSmartNpc, TimelineNPCPresenter Presenter, SceneObject? Stuff);
}
