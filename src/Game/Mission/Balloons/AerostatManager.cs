/*
 * Keeps the register of balloons that carry something, and lets the hero take one load in tow.
 * Each load has one status, filed under the load's id and under the balloon's id, and the two
 * entries come and go together. Hits, blasts and drags arrive with a balloon's id, ForceBlow with
 * a load's; both ask the mover to let go, and the mover is expected to call RemoveBalloon in turn.
 * OnFrame picks the load that could be towed and sets the button, and the input handlers pass that
 * choice to TowRope, which keeps the tow itself.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Balloons;

[Singleton]
public sealed class AerostatManager : Component, IAerostatManager, IScriptTargets, IPostResolved
{
    private const float DamageToBlow = 1;

    /// <summary>Horizontal range in metres of the tow rope.</summary>
    private const float MaxRopeDistance = 100;

    /// <summary>Angle in degrees from the middle of the view within which he can take something in tow without looking right at it.</summary>
    private const float WidestAim = 20;

    private const string PopSound = "Environment/PlasticHit";
    private const float PopRadius = 0.9f;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private TowRope rope = null!;

    private readonly SizedExplosionParameters pop = new(VisualEffectType.AerostatProjectileExplosion);
    private readonly Dictionary<int, AerostatStatus> aerostatsByAttached = [], aerostatsByBalloon = [];
    /// <summary>
    /// Also holds balloons that are bursting and have already left both dictionaries.
    /// </summary>
    private readonly HashSet<Balloon> shown = [];

    /// <summary>Id of the object that the hero could tow, or -1.</summary>
    private int toBindId = RuntimeIDUtils.UndefinedID;

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.AerostatUnbind, UnbindInput, false);
        inputManager.SubscribeToInputEvent(InputType.AerostatBind, BindInput, false);
        playerManager.AddListener<PlayerDieEvent>(_ => rope.BreakBind(), EventContextType.Scene);
    }

    public Balloon RegisterAerostat(int attachedToId, IAerostatMover mover)
    {
        if (aerostatsByAttached.TryGetValue(attachedToId, out var known))
        {
            known.Mover = mover;
            // The rope keeps its own reference to the mover, so a load in tow has to be bound
            // again, or the rope would go on steering through the former owner.
            if (rope.BoundId == attachedToId) rope.Bind(attachedToId, mover, withEffects: false);
            return known.Balloon;
        }
        var balloon = poolManager.GetFromPool<Balloon>(Balloon.Template);
        balloon.ID = generatorID.GetUniqueID();
        shown.Add(balloon);
        var status = new AerostatStatus(balloon.ID, attachedToId, balloon) { Mover = mover };
        aerostatsByAttached.Add(attachedToId, status);
        aerostatsByBalloon.Add(status.ID, status);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseAerostat, 1);
        return balloon;
    }

    public void RemoveBalloon(Balloon? balloon)
    {
        if (balloon == null) return;
        // The entries go at once, so that the load can get a new balloon while this one still
        // bursts; a hit on the old id then finds nothing.
        if (aerostatsByBalloon.Remove(balloon.ID, out var status))
        {
            if (rope.BoundId == status.AttachedObjectId) rope.BreakBind();
            aerostatsByAttached.Remove(status.AttachedObjectId);
        }
        pop.Set(balloon.Centre, PopRadius);
        vfxManager.PlayEffect(pop);
        soundManager.Play(PopSound, balloon.Centre, 0);
        // The balloon goes back to the pool only when its burst has been played; until then it
        // stays in shown.
        balloon.BlowAway(() =>
        {
            shown.Remove(balloon);
            poolManager.ReturnToPool(balloon);
        });
    }

    /// <summary>
    /// Runs lazily over shown, so registering a new balloon before the caller has finished makes
    /// the enumeration throw.
    /// </summary>
    public IEnumerable<SceneObject> FindAloft()
    {
        foreach (var balloon in shown)
        {
            yield return balloon.Object;
            if (balloon.Load is { } load) yield return load;
        }
    }

    public void ForceBlow(int attachedObjectId)
    {
        if (aerostatsByAttached.TryGetValue(attachedObjectId, out var status)) status.Mover.BlowBalloon(attachedObjectId);
    }

    public void Hit(HitParams hitParams)
    {
        // Damage of exactly 1 leaves the balloon whole. OwnerId is the balloon that was hit, not
        // who hit it.
        if (hitParams.Damage > DamageToBlow) Burst(hitParams.OwnerId);
    }

    /// <summary>
    /// Goes through Hit to keep the same damage threshold; place, direction and force of the blast
    /// have no effect.
    /// </summary>
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
        => Hit(new() { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType });

    public void Drag(int id, Vector3 atPosition, Vector3 velocity) => Burst(id);

    /// <summary>Always false, so that nobody sees a hit mark on a balloon.</summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public EntityType GetTargetType() => EntityType.PDO;

    public bool IsContainsParentId(int id) => aerostatsByBalloon.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(aerostatsByBalloon, center, radius, withIDs);

    /// <summary>
    /// An unknown id gives a point at infinity, which no distance test finds within range.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => aerostatsByBalloon.GetValueOrDefault(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    /// <summary>
    /// After a long jump the rope would otherwise pull the load towards the new place until its
    /// five seconds out of range were over.
    /// </summary>
    public void OnPlayerTeleport(Vector3 position) => rope.BreakBind();

    public Vector3? Find(string name) => name != "balloon" ? null : aerostatsByBalloon.Values
        .MinBy(status => Vector3.Distance(status.GetInstancePosition(), playerManager.GetPlayerPosition()))?.Balloon.Centre;

    protected override void OnFrame()
    {
        // Comes first, because the button depends on the toBindId that it sets.
        FindToBind();
        defaultUIController.ToggleAerostatButton(rope.IsTowing ? AerostatButtonType.Unbind
            : toBindId == RuntimeIDUtils.UndefinedID ? AerostatButtonType.None
            : AerostatButtonType.Bind);
    }

    /// <summary>Finds what the player looks at, or else what hangs nearest to the middle of his view.</summary>
    private void FindToBind()
    {
        toBindId = RuntimeIDUtils.UndefinedID;
        if (rope.IsTowing) return;
        // The variable least starts at 20 degrees and shrinks to the best angle so far. With loads
        // at 12 and 7 degrees, in this order, 12 is taken and then 7 replaces it; the other way
        // round, 12 is refused. A load in focus counts as 0, which nothing later can beat.
        var (view, focus, hero, least) = (cameraManager.GetShootRay(), cameraManager.GetCameraFocus(0).HitId, playerManager.GetPlayerPosition(), WidestAim);
        foreach (var (id, status) in aerostatsByAttached)
        {
            status.Mover.GetAttachPoint(id, out var load, out var localPoint);
            if (load == null) continue;
            var place = load.ToWorld(localPoint);
            // Whoever looks at the balloon means what hangs on it.
            float angle = focus == id || focus == status.ID ? 0 : Vectors.Angle(view.Direction, place - view.Origin);
            if (angle >= least || (place - hero).Flat().Length() > MaxRopeDistance) continue;
            // The line of sight is tested only for a better candidate in range, and a blocked one
            // leaves least as it was. What he looks at directly needs no test.
            if (angle > 0 && World.Physics.IsBlocked(view.Origin, place, MissionLayers.FixedGround(World.Layers))) continue;
            (toBindId, least) = (id, angle);
        }
    }

    private void BindInput(float value)
    {
        // The lookup also covers the case of no target, and of a load that lost its balloon since
        // the last frame.
        if (value < 1 || !aerostatsByAttached.TryGetValue(toBindId, out var status)) return;
        if (rope.IsTowing) rope.BreakBind();
        rope.Bind(toBindId, status.Mover, withEffects: true);
        toBindId = RuntimeIDUtils.UndefinedID;
    }

    private void UnbindInput(float value)
    {
        if (value >= 1 && rope.IsTowing) rope.BreakBind();
    }

    /// <summary>Bursts a balloon. The owner lets go first, or it would go on lifting.</summary>
    private void Burst(int balloonId)
    {
        if (aerostatsByBalloon.TryGetValue(balloonId, out var status)) status.Mover.BlowBalloon(status.AttachedObjectId);
    }

    /// <summary>
    /// Balloon and load stay paired for the life of the status; only the mover changes, when
    /// another owner takes the load over.
    /// </summary>
    private sealed record AerostatStatus(int ID, int AttachedObjectId, Balloon Balloon) : IInstancedID
    {
        public required IAerostatMover Mover { get; set; }

        public int GetInstanceID() => ID;

        public Vector3 GetInstancePosition() => Balloon.Transform.Position;
    }
}
