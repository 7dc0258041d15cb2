/*
 * Starts and ends street scenes and stands in for everything that they own. A timer runs
 * UpdateActivityState, which starts scenes from ActiveObjects if their group is enabled and their
 * weight fits, and ends those that the player has left or whose group was disabled. Calls about an
 * entity carry its id: OwnerOf finds the started scene that owns it, and Disturb first lets that
 * scene release it and then looks for the new owner. Stage plays a scene from outside the
 * location, past groups, distance and budget.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>
/// Plays the street scenes near the hero, as many as the quality preset allows, and owns everything in them. Whoever is disturbed in a scene has
/// another owner afterwards; the call is passed on to him.
/// </summary>
[Singleton]
public sealed class PseudoActivityManager : HelperManager<PseudoActivity>, IPseudoActivityManager, INPCHolder, IMeleeTargetHolder, IHitReceiverManager,
    IMeleeHitReceiverManager, IExplodableManager, ICollisionEnterManager, IAerostatAttacherManager, IDynamicObjectHolder, IVoidZoneReactable,
    IKickableManager, IRopeDraggableManager, ITelekinesisReactable, IMovingObjectHolder, IBattlefieldReact
{
    /// <summary>
    /// Has to stay well below one second: NoteInRange takes a longer gap between its calls for a
    /// new arrival of the hero, and SecondsInRange would start over each time.
    /// </summary>
    private const float UpdateActivityStatePeriod = 0.1f;

    [Inject] private BindoraContext context = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;

    /// <summary>
    /// Started scenes, and the only ones in which ids are looked up. Besides those of the location
    /// it may hold a staged one, known by its absence from AllObjects.
    /// </summary>
    private readonly List<PseudoActivity> pseudoActivities = [];
    /// <summary>
    /// Holds no group twice, so a single Remove is enough to disable one.
    /// </summary>
    private readonly List<PseudoActivityGroup> activeGroups = [PseudoActivityGroup.Default, PseudoActivityGroup.FastFood];
    private readonly SlowUpdateProc slowUpdateProc;
    /// <summary>
    /// The current weight is the sum over the scenes that UpdateActivityState has started; a staged
    /// one is not counted. The limit is zero until PostResolved has read it.
    /// </summary>
    private float maxPseudoActivitiesWeight, currentPseudoActivitiesWeight;

    public PseudoActivityManager() => slowUpdateProc = new(UpdateActivityState, UpdateActivityStatePeriod);

    /// <summary>Started scenes whose place was not left since. One that ended by itself stays, with its cost.</summary>
    public IReadOnlyList<PseudoActivity> Activated => pseudoActivities;

    public override void PostResolved()
    {
        base.PostResolved();
        maxPseudoActivitiesWeight = qualityManager.GetMaxPseudoActivityWeight();
        // A lower limit ends no scene that plays already. It only holds back new ones until enough
        // weight is free.
        qualityManager.AddListener<QualityChangeEvent>(_ => maxPseudoActivitiesWeight = qualityManager.GetMaxPseudoActivityWeight(), EventContextType.Scene);
        gameConditionHolder.AddCondition(this);
    }

    /// <summary>Plays one that the location does not have, in place of the last such.</summary>
    internal void Stage(PseudoActivity activity)
    {
        // The weight is left alone here, since a staged scene never added any.
        if (pseudoActivities.Find(other => !AllObjects.Contains(other)) is { } last)
        {
            pseudoActivities.Remove(last);
            last.Deactivate();
        }
        // Injection comes before Activate, which may use what is injected, as
        // PodiumVehicleActivity does with its id generator.
        context.InjectDependenciesTo(activity);
        pseudoActivities.Add(activity);
        activity.Activate();
    }

    // By group.

    public void AddActivateKey(PseudoActivityGroup group)
    {
        // A group that is enabled already must not be rearmed, as that would reset scenes in the
        // middle of their play.
        if (activeGroups.Contains(group)) return;
        activeGroups.Add(group);
        foreach (var activity in AllObjects)
            if (activity.Group == group) activity.Rearm();
    }

    /// <summary>
    /// Its scenes are not ended here but in the next UpdateActivityState.
    /// </summary>
    public void RemoveActivateKey(PseudoActivityGroup group) => activeGroups.Remove(group);

    public Vector3 GetGroupLocation(PseudoActivityGroup group) => FirstOf(group)?.Transform.Position ?? Vector3.Zero;

    /// <summary>
    /// False also when the group has no scene at all.
    /// </summary>
    public bool IsActivityActive(PseudoActivityGroup group) => FirstOf(group)?.IsDeactivated() == true;

    // Who is there.

    public bool IsContainsParentId(int id) => OwnerOf(id) != null;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        // Cleared once here, so the scenes must only add to the list; one that cleared it would
        // drop the finds of those before it. The same holds for GetPresenters.
        withIDs.Clear();
        foreach (var activity in pseudoActivities) activity.GetIDsInSphereNonAlloc(center, radius, withIDs);
    }

    /// <summary>
    /// An unknown id, or a scene that gives no transform, yields a point at infinity, which is out
    /// of any finite range. Zero would be a real place.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => GetTargetTransform(id)?.Position ?? new(float.PositiveInfinity);

    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var activity in pseudoActivities) activity.GetPresenters(presenters);
    }

    public Transform? GetTargetTransform(int id) => OwnerOf(id)?.GetTargetTransform(id);

    public Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => OwnerOf(idObject)?.GetPointVelocity(idObject, worldPos) ?? Vector3.Zero;

    public EntityType GetTargetType() => EntityType.NPC;

    public int GetNpcCount()
    {
        int count = 0;
        foreach (var activity in pseudoActivities) count += activity.GetNpcCount();
        return count;
    }

    public int GetGuardNpcCount() => 0;

    // What happens to them.

    public void Hit(HitParams hitParams)
    {
        // With an heir, the person has left the scene and the heir takes the hit. Otherwise the
        // scene gets it, even if Disturb has just removed the target and no heir was found, so a
        // scene's Hit has to check OwnerId itself, as PodiumVehicleActivity does.
        if (Disturb<IHitReceiverManager>(hitParams.OwnerId, out var owner) is { } heir) heir.Hit(hitParams);
        else owner?.Hit(hitParams);
    }

    /// <summary>
    /// Only a question, so it goes through OwnerOf and disturbs nobody.
    /// </summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => OwnerOf(targetID)?.IsHitTargetLivelyAndNotDead(targetID) == true;

    public void HitMelee(HitParams hitParams)
    {
        if (Disturb<IMeleeHitReceiverManager>(hitParams.OwnerId, out var owner) is { } heir) heir.HitMelee(hitParams);
        else owner?.Hit(hitParams);
    }

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        // An heir gets the explosion in full. What stays in the scene knows only plain hits, so
        // force, force mode and conditions are dropped for it.
        if (Disturb<IExplodableManager>(id, out var owner) is { } heir)
            heir.Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode, optionalConditions);
        else owner?.Hit(new() { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType, HitPos = closestPoint, HitDir = explosionDirection });
    }

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        // For the scene a kick becomes a hit of type Collision with the damage of the kick and no
        // initiator.
        if (Disturb<IKickableManager>(id, out var owner) is { } heir) heir.Kick(id, parameters, kickPos, kickDir);
        else owner?.Hit(new() { OwnerId = id, OtherId = 0, Damage = parameters.Damage, DamageType = DamageType.Collision, HitPos = kickPos, HitDir = kickDir });
    }

    /// <summary>
    /// A contact does not disturb by itself; the scene judges it. PodiumVehicleActivity, for one,
    /// ignores impulses below its threshold.
    /// </summary>
    public void CollisionEnter(int ownerID, int otherID, in Contact collision) => OwnerOf(ownerID)?.CollisionEnter(ownerID, otherID, collision);

    /// <summary>
    /// Here and in the calls below that discard the owner, only an heir reacts. What the scene
    /// keeps is disturbed, but gets no hit.
    /// </summary>
    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
        => Disturb<IVoidZoneReactable>(targetID, out _)?.HitByVoidZone(targetID, zoneOwnerID, damage, damageType, closestPoint);

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
        => Disturb<IAerostatAttacherManager>(targetID, out _)?.AttachAerostat(targetID, worldAttachPoint);

    public void Drag(int id, Vector3 atPosition, Vector3 velocity) => Disturb<IRopeDraggableManager>(id, out _)?.Drag(id, atPosition, velocity);

    public void Push(int id, Vector3 velocity) => Disturb<ITelekinesisReactable>(id, out _)?.Push(id, velocity);

    public bool Grab(int id, Vector3 velocity) => Disturb<ITelekinesisReactable>(id, out _)?.Grab(id, velocity) == true;

    public void GrabEnd(int id) => Disturb<ITelekinesisReactable>(id, out _)?.GrabEnd(id);

    /// <summary>
    /// Unlike GetTargetTransform this disturbs the target, so asking alone can make a scene release
    /// it.
    /// </summary>
    public Transform? GetTransformForGrab(int id) => Disturb<ITelekinesisReactable>(id, out _)?.GetTransformForGrab(id);

    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius) => OwnerOf(objID)?.IDInBattlefield(objID, bfID);

    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius) => OwnerOf(idObject)?.ClearAreaFromObject(idObject);

    protected override void UpdateSectorContainersHandler()
    {
        // Goes over all scenes of the location, so one that stays in AllObjects is injected again
        // at each call.
        foreach (var activity in AllObjects) context.InjectDependenciesTo(activity);
    }

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    /// <summary>Starts and ends scenes by their distance. Starting comes first, so weight that becomes free is used from the next time on.</summary>
    private void UpdateActivityState()
    {
        for (int i = 0; i < ActiveObjects.Count; i++)
        {
            var activity = ActiveObjects[i];
            // Comes before the conditions, so that the time in range also runs for scenes that are
            // disabled or do not fit yet.
            activity.NoteInRange();
            float weight = activity.GetQualityConfigWeight();
            // A scene that ended by itself is still in the list and so does not start again until
            // its place was left. With a limit of 3 and 2 in use, a weight of 1 fits exactly,
            // while a weight of 2 is skipped and a lighter scene after it may still start.
            // NeedToActivate comes last, so it is asked only when all else allows the start.
            if (pseudoActivities.Contains(activity) || !activeGroups.Contains(activity.Group)
                || currentPseudoActivitiesWeight + weight > maxPseudoActivitiesWeight || !activity.NeedToActivate()) continue;
            // Listed before Activate, so that ids it creates can be looked up from the first
            // moment.
            pseudoActivities.Add(activity);
            currentPseudoActivitiesWeight += weight;
            activity.Activate();
        }
        // Backwards, because RemoveAt moves the later entries down.
        for (int i = pseudoActivities.Count - 1; i >= 0; i--)
        {
            var activity = pseudoActivities[i];
            // A scene outside AllObjects, such as a staged one, is passed over and left to Stage.
            // The others stay while they are near and their group is enabled; neither the budget
            // nor NeedToActivate is asked again.
            if (!AllObjects.Contains(activity) || (ActiveObjects.Contains(activity) && activeGroups.Contains(activity.Group))) continue;
            pseudoActivities.RemoveAt(i);
            // The weight is asked for again and not remembered, so a scene has to return the same
            // value as at its start, or the sum drifts.
            currentPseudoActivitiesWeight -= activity.GetQualityConfigWeight();
            // A destroyed scene only leaves the list and gives back its weight.
            if (activity.IsAlive) activity.Deactivate();
        }
    }

    /// <summary>
    /// Takes the order of AllObjects and does not ask whether the scene plays, so a group has a
    /// location before its scene starts.
    /// </summary>
    private PseudoActivity? FirstOf(PseudoActivityGroup group)
    {
        // PERF: encounters ask in each frame, and walking over the list with foreach would allocate.
        for (int i = 0; i < AllObjects.Count; i++)
            if (AllObjects[i].Group == group) return AllObjects[i];
        return null;
    }

    /// <summary>
    /// Null for an id of a scene that has not started, as only started ones are searched.
    /// </summary>
    private PseudoActivity? OwnerOf(int id)
    {
        foreach (var activity in pseudoActivities)
            if (activity.IsContainsParentId(id)) return activity;
        return null;
    }

    /// <summary>The new owner of somebody, if the scene has released him; null if he was removed.</summary>
    private T? Disturb<T>(int id, out PseudoActivity? owner) where T : class, IDialableManager
    {
        // Looked up before the disturbance, because afterwards the scene may no longer know the
        // id.
        owner = OwnerOf(id);
        if (owner == null) return null;
        owner.Disturb(id);
        // Asking again tells the cases apart. A person whom the scene hands over is no longer
        // contained, so his new manager is dialled and gets the call. The car of a
        // PodiumVehicleActivity, whose Disturb does nothing, is still contained: the result is
        // null, and the caller can turn to the owner.
        return owner.IsContainsParentId(id) ? null : universalDialer.Dial<T>(id);
    }
}
