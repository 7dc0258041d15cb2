/*
 * Keeps track of each balloon that carries a load, and lets the hero tow one of them by rope.
 * Owners register a load together with the mover that controls it, and hand the balloon back
 * through RemoveBallon, which plays the burst and returns it to the pool. Damage and drags do not
 * remove a balloon directly: they ask its mover to let go. Each frame the camera's focus selects
 * what could be towed, which decides the button on screen and what the bind input takes.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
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

namespace Halyard.Game.Mission.Activity.Balloons;

[Singleton]
public sealed class AerostatManager : Component, IAerostatManager, IScriptTargets, IPostResolved
{
    /// <summary>
    /// Damage has to exceed this: a hit of exactly 1 leaves the balloon whole.
    /// </summary>
    private const float DamageToBlow = 1;

    /// <summary>Metres over the ground at which the hero can still throw his rope.</summary>
    private const float MaxRopeDistance = 100;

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

    /// <summary>
    /// One instance serves all bursts, so its place and size are set anew before each is played.
    /// </summary>
    private readonly SizedExplosionParametrs pop = new(VisualEffectType.AerostatProjectileExplosion);
    /// <summary>
    /// Both hold the same status objects, one by the load's id and one by the balloon's. An entry
    /// has to enter and leave both together, or hits and towing would disagree about what exists.
    /// </summary>
    private readonly Dictionary<int, AerostatStatus> aerostatsByAttached = [], aerostatsByBallon = [];

    /// <summary>What the hero could tow; -1 for nothing.</summary>
    private int toBindId = RuntimeIDUtils.UndefinedID;

    /// <summary>
    /// Metres to the attach point, measured along the ground. It means something only while
    /// toBindId is set.
    /// </summary>
    private float toBindDistance;

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.AerostatUnbind, UnbindInput, false);
        inputManager.SubscribeToInputEvent(InputType.AerostatBind, BindInput, false);
        playerManager.AddListener<PlayerDieEvent>(_ => rope.BreakBind(), EventContextType.Scene);
    }

    public Ballon RegisterAerostat(int attachedToId, IAerostatMover mover)
    {
        if (aerostatsByAttached.TryGetValue(attachedToId, out var known))
        {
            known.Mover = mover;
            // The rope was bound with the former mover, so a tow in progress is bound again to the
            // new one, without effects because for the player nothing has changed.
            if (rope.BindedId == attachedToId) rope.Bind(attachedToId, mover, withEffects: false);
            return known.Ballon;
        }
        var ballon = poolManager.GetFromPool<Ballon>(Ballon.Template);
        // Balloons are reused from the pool, so each use gets an id of its own before it is
        // registered under it.
        ballon.ID = generatorID.GetUniqueID();
        var status = new AerostatStatus(ballon.ID, attachedToId, ballon) { Mover = mover };
        aerostatsByAttached.Add(attachedToId, status);
        aerostatsByBallon.Add(status.ID, status);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseAerostat, 1);
        return ballon;
    }

    /// <summary>
    /// Null is ignored. A balloon that is not registered still bursts and goes back to the pool;
    /// only the bookkeeping is skipped.
    /// </summary>
    public void RemoveBallon(Ballon? ballon)
    {
        if (ballon == null) return;
        if (aerostatsByBallon.Remove(ballon.ID, out var status))
        {
            // Only a tow of this very load is broken; one of another load goes on.
            if (rope.BindedId == status.AttahcedObjectId) rope.BreakBind();
            aerostatsByAttached.Remove(status.AttahcedObjectId);
        }
        pop.Set(ballon.Centre, PopRadius);
        vfxManager.PlayEffect(pop);
        soundManager.Play(PopSound, ballon.Centre, 0);
        // The balloon is returned in the callback and not at once, as it is still in use while it
        // blows away.
        ballon.BlowAway(() => poolManager.ReturnToPool(ballon));
    }

    public void ForceBlow(int attachedObjectId)
    {
        // Leaves the entries alone; they go when RemoveBallon is called for the balloon.
        if (aerostatsByAttached.TryGetValue(attachedObjectId, out var status)) status.Mover.BlowBallon(attachedObjectId);
    }

    public void Hit(HitParams hitParams)
    {
        if (hitParams.Damage > DamageToBlow) Burst(hitParams.OwnerId);
    }

    /// <summary>
    /// A blast counts as an ordinary hit, so the same damage threshold applies. Its force,
    /// direction and closest point have no effect on a balloon.
    /// </summary>
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
        => Hit(new() { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType });

    /// <summary>
    /// A drag bursts the balloon whatever its velocity.
    /// </summary>
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) => Burst(id);

    /// <summary>Balloons show no hit marker.</summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public EntityType GetTargetType() => EntityType.PDO;

    public bool IsContainsParentId(int id) => aerostatsByBallon.ContainsKey(id);

    public bool GetChildrensIds(int id, out IReadOnlyList<int>? ids)
    {
        ids = null;
        return false;
    }

    public bool IsContainsChildId(int id) => false;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(aerostatsByBallon, center, radius, withIDs);

    /// <summary>
    /// An unknown id is infinitely far away, so no check for nearness can accept it.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => aerostatsByBallon.GetValueOrDefault(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    public void OnPlayerTeleport(Vector3 position) => rope.BreakBind();

    /// <summary>
    /// Scripts know only the name "balloon", which means the one nearest to the hero. The result is
    /// null for other names and while no balloon is registered.
    /// </summary>
    public Vector3? Find(string name) => name != "balloon" ? null : aerostatsByBallon.Values
        .MinBy(status => Vector3.Distance(status.GetInstancePosition(), playerManager.GetPlayerPosition()))?.Ballon.Centre;

    protected override void OnFrame()
    {
        // Comes before the button is set, so that the button matches this frame's focus. A tow
        // wins over all else; without one, a load 120 metres off shows no button and one at 80
        // metres shows Bind.
        FindToBind();
        defaultUIController.ToggleAerostatButton(rope.IsTowing ? AerostatButtonType.Unbind
            : toBindId == RuntimeIDUtils.UndefinedID || toBindDistance > MaxRopeDistance ? AerostatButtonType.None
            : AerostatButtonType.Bind);
    }

    private void FindToBind()
    {
        var focus = cameraManager.GetCameraFocus(0);
        // With a load already on the rope, or nothing in focus, there is no candidate.
        if (focus.HittedId == RuntimeIDUtils.UndefinedID || rope.IsTowing)
        {
            toBindId = RuntimeIDUtils.UndefinedID;
            return;
        }
        // Whoever looks at the balloon means what hangs on it.
        if (!aerostatsByAttached.TryGetValue(focus.HittedId, out var status) && !aerostatsByBallon.TryGetValue(focus.HittedId, out status)) return;
        // The mover knows where the rope would be fastened. If it gives no object for that, the
        // load cannot be towed now.
        status.Mover.GetAttachPoint(status.AttahcedObjectId, out var load, out var localPoint);
        toBindId = load != null ? status.AttahcedObjectId : RuntimeIDUtils.UndefinedID;
        // Height is left out: a load 30 metres up and 40 metres away along the ground counts as
        // 40.
        if (load != null) toBindDistance = (load.ToWorld(localPoint) - playerManager.GetPlayerPosition()).Flat().Length();
    }

    private void BindInput(float value)
    {
        // Acts on a full press only. The load may have lost its balloon since it was looked at;
        // then the lookup fails and nothing happens.
        if (value < 1 || !aerostatsByAttached.TryGetValue(toBindId, out var status)) return;
        if (rope.IsTowing) rope.BreakBind();
        rope.Bind(toBindId, status.Mover, withEffects: true);
        toBindId = RuntimeIDUtils.UndefinedID;
    }

    private void UnbindInput(float value)
    {
        if (value >= 1 && rope.IsTowing) rope.BreakBind();
    }

    /// <summary>The owner lets go first, or it would go on lifting.</summary>
    private void Burst(int ballonId)
    {
        if (aerostatsByBallon.TryGetValue(ballonId, out var status)) status.Mover.BlowBallon(status.AttahcedObjectId);
    }

    /// <summary>
    /// Ties a balloon to its load. Its ID and position are the balloon's, which is what the search
    /// in a sphere goes by.
    /// </summary>
    private sealed record AerostatStatus(int ID, int AttahcedObjectId, Ballon Ballon) : IInstancedID
    {
        /// <summary>
        /// Can be replaced, because a load may pass to another owner while it keeps its balloon.
        /// </summary>
        public required IAerostatMover Mover { get; set; }

        public int GetInstanceID() => ID;

        public Vector3 GetInstancePosition() => Ballon.Transform.Position;
    }
}
