/*
 * Puts up automatic turrets from two sources, a loaded scene's list and a quest's list, and takes
 * them down again. Scene events fill and empty the location's turrets, while a quest's come and go
 * by direct calls. Both ways lead through PutUp and TakeDown, which keep the lookup by id in step
 * with the lists. Hits, blows and explosions find their turret through that lookup. Each physics
 * step runs the turrets near the camera, rests the far ones and passes over those that are
 * relieved.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>The turrets that guard a location, on a root object of it.</summary>
public sealed class StaticTurretsOnLocation : Component
{
    public required (Key<TurretInfo> Kind, Standpoint Point)[] Turrets { get; init; }
}

/// <summary>Owns the turrets of the location and of the running quest, and updates those near the camera.</summary>
[Singleton]
public sealed class StaticTurretManager : Component, IStaticTurretManager, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager,
    IPostResolved
{
    /// <summary>Metres to the camera beyond which turrets rest, and are repaired.</summary>
    private const float TurretWorkDistance = 400;

    /// <summary>
    /// Holds the turrets of both lists below, each of which stands in just one of them.
    /// </summary>
    private readonly Dictionary<int, AutoTurret> turretsById = [];
    private readonly List<AutoTurret> turretsOnLocation = [], questTurrets = [];
    /// <summary>
    /// Gets turrets of the location alone, so those of a quest go on working inside a relieved
    /// radius.
    /// </summary>
    private readonly Relief<AutoTurret> relieved = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    public void PostResolved()
    {
        World.Preload.Models([AutoTurret.Model, AutoTurret.Wreck]);
        loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
        {
            // Ids are drawn afresh at each load. Without a scene, or without the component in it,
            // the list is empty and nothing is put up.
            foreach (var (kind, point) in loaded.Scene?.Find<StaticTurretsOnLocation>()?.Turrets ?? [])
                turretsOnLocation.Add(PutUp(new(generatorID.GetUniqueID(), kind, point)));
        }, EventContextType.Scene);
        loadSceneManager.AddListener<BeforeUnloadSceneEvent>(leaving =>
        {
            // When a scene of another type unloads, the location's turrets stay up.
            if (leaving.SceneContainer.SceneType != SceneType.Location) return;
            // Reliefs go together with the turrets, so that none outlasts the turret it was given
            // to.
            relieved.Clear();
            TakeDown(turretsOnLocation);
        }, EventContextType.Scene);
    }

    /// <summary>
    /// Adds to the quest turrets that already stand. The ids come from the caller and must not be
    /// in use, as PutUp throws on a duplicate.
    /// </summary>
    public void SpawnQuestTurrets(IReadOnlyList<TurretContainer> turrets)
    {
        for (int i = 0; i < turrets.Count; i++) questTurrets.Add(PutUp(turrets[i]));
    }

    /// <summary>
    /// Clears the whole list, and with it the turrets that TurretSpawns has added.
    /// </summary>
    public void RemoveQuestTurrets() => TakeDown(questTurrets);

    public void RelieveTurrets(Vector3 centre, float radius)
    {
        // The radius includes its edge. Restart is called only where Relieve returns true.
        foreach (var turret in turretsOnLocation)
            if (Vector3.Distance(turret.Transform.Position, centre) <= radius && relieved.Relieve(turret, Clock.Now)) turret.Restart();
    }

    public void RecallTurrets() => relieved.Recall(Clock.Now);

    public bool IsContainsParentId(int id) => turretsById.ContainsKey(id);

    /// <summary>Lists the turrets within a sphere, without those of quests.</summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        foreach (var turret in turretsOnLocation)
            if (Vector3.Distance(turret.Transform.Position, center) <= radius) withIDs.Add(turret.ID);
    }

    /// <summary>
    /// An unknown id gives a place infinitely far off, which fails any test against a finite
    /// radius.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => Find(id)?.Transform.Position ?? new(float.PositiveInfinity);

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { IsWorking: true };

    public void Hit(HitParams hitParams) => Find(hitParams.OwnerId)?.Hit(hitParams);

    public void HitMelee(HitParams hitParams) => Hit(hitParams);

    /// <summary>
    /// Becomes an ordinary hit at the closest point. Force, its mode and the conditions are not
    /// passed on, and an unknown id does nothing.
    /// </summary>
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        Engine.Physics.ForceMode applyForceMode, HitCondition optionalConditions)
        => Hit(new() { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType, HitPos = closestPoint, HitDir = explosionDirection });

    /// <summary>
    /// A live view of the lookup, not a copy: putting up a turret while going through it makes the
    /// loop throw.
    /// </summary>
    internal IEnumerable<AutoTurret> All => turretsById.Values;

    internal AutoTurret? Find(int id) => turretsById.GetValueOrDefault(id);

    protected override void OnStep()
    {
        if (turretsById.Count == 0 || gameConditionManager.IsTutorialActive()) return;
        var camera = cameraManager.GetGameCameraPosition();
        Step(turretsOnLocation, camera);
        Step(questTurrets, camera);
    }

    /// <summary>After a talk, a film or a reward the hero has to find his way first, and is not fired at meanwhile. A menu gives no such respite.</summary>
    protected override void OnFrame()
    {
        // Goes on only while time stands still and the scene is in view, and then renews the hold
        // on fire every frame until time runs again.
        if (Clock.Scale > 0 || !canvasManager.IsSceneView) return;
        foreach (var turret in All) turret.HoldFire();
    }

    private void Step(List<AutoTurret> turrets, Vector3 camera)
    {
        foreach (var turret in turrets)
        {
            if (relieved.IsEmpty(turret, Clock.Now)) continue;
            // A wreck at 399 metres stays a wreck, as it is only updated; from 400 metres on it is
            // restarted, out of the player's sight. A far turret that still works is left as it
            // is.
            if (Vector3.Distance(turret.Transform.Position, camera) < TurretWorkDistance) turret.UpdateProcess();
            else if (!turret.IsWorking) turret.Restart();
        }
    }

    private AutoTurret PutUp(in TurretContainer place)
    {
        var template = AutoTurret.TemplateOf(databaseManager.GetInfo(place.Kind));
        // Nothing has been entered in the lookup or a list when this throws.
        var turret = context.CreatePrototypeFromPrefab<AutoTurret>(template, position: place.Point.Position, rotation: place.Point.Rotation)
            ?? throw new InvalidOperationException($"Too many turrets of the kind {place.Kind}.");
        turret.Arm(place.Id);
        turretsById.Add(place.Id, turret);
        return turret;
    }

    private void TakeDown(List<AutoTurret> turrets)
    {
        foreach (var turret in turrets)
        {
            // The entry goes first, while the turret still bears the id it was put up with.
            turretsById.Remove(turret.ID);
            context.ReturnBean(turret);
        }
        turrets.Clear();
    }
}
