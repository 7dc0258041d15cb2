using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Crowd;

/// <summary>
/// Handles everything that disturbs a person of the crowd: it hands him over to the <see cref="INPCManager"/> with his record, model and pose, and
/// passes the call on to his new owner.
/// </summary>
[Singleton]
public sealed class PedestrianHandOver : Component, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager, IAerostatAttacherManager,
    ICollisionEnterManager, IDynamicObjectHolder, IKickableManager, IRopeDraggableManager, ITelekinesisReactable, IEvadeCarCollision,
    IVoidZoneReactable, IJumperReactableManager, IBattlefieldReact, IPolicemanHolder
{
    /// <summary>Factor for the balance that a blow costs somebody who did not see it coming.</summary>
    private const float EquilibriumDamageMultiplier = 3;

    /// <summary>
    /// Metres from the hero within which an attacker makes it a brawl, as does his own blow, and within which passers-by run from one, and constables see to it.
    /// </summary>
    private const float BrawlDistance = 3, BrawlRoom = 9;

    /// <summary>
    /// The same where passers-by keep out of a quest's fights: they make way before the first blow, and for whoever is kicked and flies.
    /// </summary>
    private const float QuestBrawlDistance = 8, QuestBrawlRoom = 13;

    /// <summary>Seconds between two looks for passers-by in a brawl.</summary>
    private const double BrawlPeriod = 0.5;

    /// <summary>Most passers-by who are handed over in a step because of a fight. A whole street at once would take longer than a frame has.</summary>
    private const int MostStartled = 2;

    /// <summary>Until this quest is won the hero is new in the city.</summary>
    private const string NewcomersQuest = "Main1/1";

    private static readonly ForceCheckParameters ForceCheck = new(BigMassForceMultiplier: 10, MinVelocityMagForBigMassMultiplier: 0);

    [Inject] private PedestrianManager crowd = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IQuestNpcAdapter quest = null!;

    private readonly List<BattlefieldMemberInfo> battlefieldMembers = [];
    private readonly List<int> inBrawl = [];

    /// <summary>Passers-by who have noticed a fight and will be handed over, in that order.</summary>
    private readonly List<int> startled = [];
    private StandingPlaces? places;
    private double nextBrawlLook;

    /// <summary>Whether passers-by whom he strikes run off, since a docker's fists would knock a newcomer out for one slip.</summary>
    private bool IsHeroNew => gameModeManager.CurrentGameMode() == GameModeType.GlobalGame && !globalQuestManager.IsQuestFinished(NewcomersQuest);

    public void Hit(HitParams hitParams) => To<IHitReceiverManager>(hitParams.OwnerId)?.Hit(hitParams);

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => crowd.Find(targetID) is { Status.IsDead: false };

    public void HitMelee(HitParams hitParams) => To<IMeleeHitReceiverManager>(hitParams.OwnerId)
        ?.HitMelee(hitParams with { EquilibriumDamage = hitParams.EquilibriumDamage * EquilibriumDamageMultiplier });

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
        => To<IVoidZoneReactable>(targetID)?.HitByVoidZone(targetID, zoneOwnerID, damage, damageType, closestPoint);

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir) => To<IKickableManager>(id)?.Kick(id, parameters, kickPos, kickDir);

    public void Drag(int id, Vector3 atPosition, Vector3 velocity) => ToCarrier<IRopeDraggableManager>(id)?.Drag(id, atPosition, velocity);

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions) => To<IExplodableManager>(id)
        ?.Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode, optionalConditions);

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint) => ToCarrier<IAerostatAttacherManager>(targetID)?.AttachAerostat(targetID, worldAttachPoint);

    public void ApplyJumperForce(int id, Vector3 force) => To<IJumperReactableManager>(id)?.ApplyJumperForce(id, force);

    public void Push(int id, Vector3 velocity) => ToCarrier<ITelekinesisReactable>(id)?.Push(id, velocity);

    public bool Grab(int id, Vector3 velocity)
    {
        var owner = ToCarrier<ITelekinesisReactable>(id);
        owner?.Grab(id, velocity);
        return owner != null;
    }

    public void GrabEnd(int id) { }

    public Transform? GetTransformForGrab(int id) => crowd.GetTargetTransform(id);

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (!ModelUtils.FellsWalker(collision, crowd.GetTargetTransform(ownerID), ForceCheck)) return;
        To<ICollisionEnterManager>(ownerID)!.CollisionEnter(ownerID, otherID, collision);
        npcManager.DropNPCToRagdoll(ownerID, OrderExecute.Delay, Vector3.Zero, otherID);
    }

    public void JumpAside(int id, Vector3 dangerDirection, bool forceJump, bool isHeros)
    {
        if (crowd.Find(id) is not { Status.DefaultBehaviour: not NPCBehaviourType.QuestActor1 } pedestrian) return;
        if (forceJump || crowd.KeepsOut || ModelUtils.IsCanJumpAsideFromCar(pedestrian.Presenter.Transform.Forward, dangerDirection, World.Random))
            To<IEvadeCarCollision>(id)!.JumpAside(id, dangerDirection, forceJump: true, isHeros);
    }

    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
    {
        if (AreSpectators || crowd.Find(objID) is not { } pedestrian) return;
        var fraction = pedestrian.Status.NPCInfo.Fraction;
        if (crowd.PassesBy(fraction) && !pedestrian.IsPoliceman) return;
        if (crowd.IsRelieved(fraction, pedestrian.GetInstancePosition(), evenAfterwards: pedestrian.Status.IsGuard)) return;
        if (IsConcerned(pedestrian, bfID)) Startle(objID);
    }

    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (crowd.Find(idObject) is { Status.IsGuard: false }) crowd.Dismiss(idObject);
    }

    public void GetAlivePolicemenPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var pedestrian in crowd.Held)
            if (pedestrian.IsPoliceman)
                positions.Add(new(pedestrian.GetInstanceID(), pedestrian.GetInstancePosition(), PolicemanType.Npc) { Person = pedestrian.Status.NPCInfo });
    }

    public bool MakePolicemanActive(int id) => IsIDPoliceman(id) && HandOver(id);

    public bool IsIDPoliceman(int id) => crowd.Find(id) is { IsPoliceman: true };

    public bool IsPlayerDetector() => false;

    public EntityType GetTargetType() => EntityType.NPC;

    public bool IsContainsParentId(int id) => crowd.IsContainsParentId(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => crowd.GetIDsInSphereNonAlloc(center, radius, withIDs);

    public Vector3 GetInstancePosition(int id) => crowd.GetInstancePosition(id);

    protected override void OnStep()
    {
        LookForBrawl();
        foreach (var pedestrian in crowd.Held)
            if (pedestrian.Place is { } place && Places?.HasSeat(place) == false) Startle(pedestrian.GetInstanceID());
        int count = Math.Min(startled.Count, MostStartled);
        for (int i = 0; i < count; i++)
            if (crowd.RemovePedestrianControl(startled[i], out var model) is { } status)
                npcManager.TakeControlAboveBystander(model!, status, keepsOut: crowd.PassesBy(status.NPCInfo.Fraction));
        startled.RemoveRange(0, count);
    }

    private void LookForBrawl()
    {
        if (Clock.Now < nextBrawlLook) return;
        nextBrawlLook = Clock.Now + BrawlPeriod;
        var hero = playerManager.GetPlayerPosition();
        bool isOn = fightTurns.HasHeroStruck || fightTurns.HasAttacker(playerManager.GetPlayerID(), hero, BrawlDistance);
        bool isForQuest = crowd.KeepsOut && quest.HasEnemyWithin(QuestBrawlDistance);
        if (!(isOn || isForQuest) || AreSpectators) return;
        crowd.GetIDsInSphereNonAlloc(hero, isForQuest ? QuestBrawlRoom : BrawlRoom, inBrawl);
        foreach (int id in inBrawl)
            if (crowd.Find(id)?.Status is { DefaultBehaviour: not NPCBehaviourType.QuestActor1 } status
                && (status.NPCInfo.Fraction == FractionType.Civilian || isOn && status.NPCInfo.Fraction == FractionType.Police)) Startle(id);
    }

    private StandingPlaces? Places => places is { IsAlive: true } ? places : places = World.Scenes.FindComponent<StandingPlaces>();
    private bool AreSpectators => Places is { AreSpectators: true };

    private void Startle(int id)
    {
        if (!startled.Contains(id)) startled.Add(id);
    }

    /// <summary>
    /// Trespass concerns only the owners of the ground. Its wide zone swallows the others, such as that of the star which it brings, so
    /// everybody else has to stand within one of those.
    /// </summary>
    private bool IsConcerned(PedestrianContainer pedestrian, int zoneId)
    {
        battlefieldMembers.Clear();
        battlefieldManager.GetBattlefieldMembers(zoneId, battlefieldMembers);
        bool isTrespass = false;
        foreach (var member in battlefieldMembers)
        {
            if (member.SourceType == BfSourceType.PlayerInDangerArea) isTrespass = true;
            else if (Vector3.Distance(member.InitCenter, pedestrian.GetInstancePosition()) <= member.InitRadius) return true;
        }
        return !isTrespass || pedestrian.Status.NPCInfo.Fraction == dangerAreaManager.GetActiveDangerAreaFraction();
    }

    /// <summary>Hands him over and returns his new owner; none where the crowd does not hold him.</summary>
    private T? To<T>(int id) where T : class, IDialableManager => HandOver(id) ? universalDialer.Dial<T>(id) : null;

    /// <summary>As <see cref="To"/>, for what would carry him off. An actor of the story doesn't even notice that.</summary>
    private T? ToCarrier<T>(int id) where T : class, IDialableManager => crowd.Find(id) is { Status.IsActor: true } ? null : To<T>(id);

    private bool HandOver(int id)
    {
        if (crowd.RemovePedestrianControl(id, out var model) is not { } status) return false;
        // A gang whom he has brushed with his car would else run after it, and pull him out in the middle of a quest.
        bool letsDriverGo = status.NPCInfo.Fraction == FractionType.Gangster && crowd.KeepsOut && playerManager.IsPlayerCarDrive();
        if (crowd.KeepsOut || IsHeroNew) npcManager.TakeControlAboveBystander(model!, status, keepsOut: letsDriverGo);
        else npcManager.TakeControlAboveNPC(model!, status);
        return true;
    }
}
