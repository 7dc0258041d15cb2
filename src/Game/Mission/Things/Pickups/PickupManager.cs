/*
 * Keeps the pickups of a mission in two lists, one for those on the ground and one for those in
 * flight, and takes them from creation to collection. OnStep tests the ground list against the
 * player's position, then advances the flights; a finished flight becomes a ground pickup or adds
 * its amount to one nearby. Collection raises an event and leaves the contents to PickupGrants.
 * OnFrame animates the pooled models, which ground pickups borrow while the player is near and
 * flying ones from their throw on. PostResolved must run before the steps, as it injects what
 * PickupGrants needs.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Things.Pickups;

public sealed class PickupManager : Component, IPickupManager, IPostResolved
{
    /// <summary>Distance from the hero's feet within which he collects one, in metres.</summary>
    private const float PickThreshold = 1.3f;

    /// <summary>The same for something that a quest sends him to, so that nobody runs past it.</summary>
    private const float QuestPickThreshold = 2.2f;

    /// <summary>Seconds for which that lies there before he takes it, so that he sees what it is.</summary>
    private const float Glance = 0.8f;

    /// <summary>Radius and half the height of the cylinder about his seat in which a driver collects, in metres. A Strider's seat is 2.6 m up.</summary>
    private const float VehiclePickThreshold = 2.6f, VehiclePickHeight = 3;

    /// <summary>
    /// The gap between showing and hiding stops a model from flickering at the border: one shown at
    /// 99 m stays at 101 m and goes beyond 102 m, while a hidden one at 101 m stays hidden.
    /// </summary>
    private const float PickupVisibleRange = 100, PickupHideRange = 102, JoinDistance = 10;

    /// <summary>Height above and below a pickup in which the ground for its ring is looked for, in metres.</summary>
    private const float GroundLook = 0.4f;

    /// <summary>
    /// A pickup is in one list at a time. Those in the second have a DeferredPickupInstance, on
    /// which ProcessingDeferredContainers relies without a null check.
    /// </summary>
    private readonly List<PickupContainer> pickupContainers = new(100), deferredPickupContainers = [];
    private readonly EventController<PickupEvent, PickupEventParameters> eventController = new();
    private readonly PickupGrants grants = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    /// <summary>
    /// Set once the spawners of a location have been put down, so that later scene loads don't put
    /// them down again.
    /// </summary>
    private bool hasSpawners;

    /// <summary>How many of those on the ground are shown.</summary>
    public int ShownCount => pickupContainers.Count(pickup => pickup.PickupObjectInstance != null);

    EventController<PickupEvent, PickupEventParameters> IEventController<PickupEvent, PickupEventParameters>.Events => eventController;

    internal RandomSource Random => field ??= World.RandomFor("Pickups");

    public void PostResolved()
    {
        // The grants are made with new, so their injected fields stay null until this call.
        context.InjectDependenciesTo(grants);
        World.Preload.Models([PickupObject.RingModel, .. databaseManager.GetAllInfoByType<PickupInfo>().Select(info => info.Model)]);
        loadSceneManager.AddListener<LoadSceneEvent>(loaded => LoadStaticPickupFromHelper(loaded.Scene?.Find<PickupSpawnerHelper>()),
            EventContextType.Scene);
    }

    /// <summary>
    /// With join, the amount may go to a pickup that lies within JoinDistance already. The caller
    /// then gets the id of that one, so several callers can hold the same id, and the rotation and
    /// visibility flag passed here go unused.
    /// </summary>
    public int CreatePickupNonConsumable(string pickupName, int amount, Vector3 position, Quaternion rotation, bool destroyIfOutVisibleRange,
        bool join)
    {
        if (!join || GetPickupForJoin(InfoOf(pickupName), position) is not { } joined)
            return CreatePickupConsumable(pickupName, amount, position, rotation, respawnTime: -1, destroyIfOutVisibleRange);
        joined.Amount += amount;
        return joined.GetInstanceID();
    }

    /// <summary>
    /// A pickup with destroyIfOutVisibleRange is checked at once: created more than 102 m from the
    /// player, it is removed before this returns, and its id finds nothing.
    /// </summary>
    public int CreatePickupConsumable(string pickupName, int amount, Vector3 position, Quaternion rotation, float respawnTime,
        bool destroyIfOutVisibleRange)
    {
        var info = InfoOf(pickupName);
        var pickup = new PickupContainer(generatorID.GetUniqueID(), info)
        {
            Amount = amount, Position = position, Rotation = rotation, RespawnTime = respawnTime, DestroyIfOutVisible = destroyIfOutVisibleRange,
            FreeFrom = info is QuestPickup ? Clock.Now + Glance : 0,
        };
        pickupContainers.Add(pickup);
        // What stays can wait for the next step, by when a location that is just loading has its hero.
        if (destroyIfOutVisibleRange) CheckVisual(pickup, Vector3.Distance(playerManager.GetPlayerPosition(), position));
        return pickup.GetInstanceID();
    }

    /// <summary>
    /// Needs a mission with physics: the flight casts its rays against the ground layers, leaving
    /// out the object of ignoredCollider, so that a throw doesn't bounce off what it comes from.
    /// </summary>
    public int CreatePickupFlyOut(string pickupName, int amount, Vector3 position, bool destroyIfOutVisibleRange, Vector3 velocity,
        Collider? ignoredCollider, bool join, bool isFind = false)
    {
        var ground = new QueryFilter(MissionLayers.Ground(World.Layers), Except: ignoredCollider?.Object);
        return Throw(pickupName, amount, destroyIfOutVisibleRange, join, new PickupFlyOut(position, velocity, World.Physics, ground), isFind);
    }

    /// <summary>
    /// The flight ends within 1 m of the hero, inside PickThreshold, so he normally collects it
    /// once it has moved to the ground list. If he has run on by then, it lies there like any
    /// other.
    /// </summary>
    public int CreateFollowingPickup(string pickupName, int amount, Vector3 position, bool destroyIfOutVisibleRange, Vector3 beginVelocity,
        float speed, bool isFind = false)
        => Throw(pickupName, amount, destroyIfOutVisibleRange, join: false, new PickupFlyTarget(position, beginVelocity, speed), isFind);

    /// <summary>What lies near a position for the hero to take, and belongs to no quest or collection.</summary>
    public IEnumerable<(string Name, int Amount, Vector3 Position)> FindLoot(Vector3 centre, float radius)
        => pickupContainers.Where(pickup => pickup is { RespawnTime: < 0, IsCollected: false, Info: not (QuestPickup or CollectionPickup) }
                && Vector3.Distance(pickup.Position, centre) < radius)
            .Select(pickup => (pickup.Info.GetName(), pickup.Amount, pickup.Position));

    /// <summary>
    /// Takes a pickup away without an event or a grant, be it on the ground or in flight. An
    /// unknown id is ignored.
    /// </summary>
    public void RemovePickup(int id)
    {
        if (Find(id) is { } pickup) Remove(pickup);
    }

    public bool IsOfUse(string pickupName) => grants.IsOfUse(InfoOf(pickupName));

    public void DropLoot(LootInfo lootInfo, Vector3 initialPosition, float lootYOffset, float lootMinSpreadForce, float lootMaxSpreadForce)
    {
        foreach (var (name, amount) in lootInfo.GetDropLoot(Random))
        {
            var way = Random.OnSphere();
            // Doubling the absolute height turns every throw upwards: (0.6, -0.8, 0) becomes (0.6,
            // 1.6, 0), about 1.7 long, so the speed can exceed the drawn force.
            var velocity = way.WithY(2 * MathF.Abs(way.Y)) * Random.Range(lootMinSpreadForce, lootMaxSpreadForce);
            CreatePickupFlyOut(name, amount, initialPosition + Vector3.UnitY * lootYOffset, true, velocity, null, lootInfo.JoinSameLoot);
        }
    }

    public bool IsContainsParentId(int id) => Find(id) != null;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        RuntimeIDUtils.GetIDsInSphereNonAlloc(pickupContainers, center, radius, withIDs);
        // Flying ones are measured by their flight, because their own Position isn't set until
        // they land.
        foreach (var flying in deferredPickupContainers)
            if (Vector3.Distance(flying.GetInstancePosition(), center) <= radius) withIDs.Add(flying.GetInstanceID());
    }

    /// <summary>
    /// An unknown id gives an infinitely far position, so that a test for being nearer than some
    /// range fails without a null check.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => Find(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    /// <summary>
    /// Puts down the pickups that stand in the city. Collectibles are left to whoever keeps the collections, who knows which of them were found.
    /// </summary>
    internal void LoadStaticPickupFromHelper(PickupSpawnerHelper? helper)
    {
        // A scene without a helper leaves the flag unset, so a later one that has a helper still
        // gets its pickups.
        if (hasSpawners || helper == null) return;
        hasSpawners = true;
        foreach (var (name, position, amount, respawnTime) in helper.PickupSpawners)
            if (InfoOf(name) is not CollectionPickup) CreatePickupConsumable(name, amount, position, Quaternion.Identity, respawnTime, false);
    }

    protected override void OnStep()
    {
        // Comes before the early return, because kept ammunition boxes must open even when no
        // pickup is left in the mission.
        grants.Process();
        if (pickupContainers.Count + deferredPickupContainers.Count == 0) return;
        var player = playerManager.GetPlayerPosition();
        ProcessingContainers(player);
        ProcessingDeferredContainers(player);
    }

    protected override void OnFrame()
    {
        foreach (var pickup in pickupContainers) pickup.PickupObjectInstance?.UpdateProcess(Clock.Delta, isFlying: false);
        foreach (var pickup in deferredPickupContainers)
        {
            if (pickup is not { PickupObjectInstance: { } shown, DeferredPickupInstance: { } flight }) continue;
            // Flights move in physics steps, but frames fall between them. Blending the last two
            // positions keeps the motion smooth.
            shown.Transform.Position = Numbers.Lerp(flight.PositionBefore, flight.Position, Clock.BetweenSteps);
            shown.UpdateProcess(Clock.Delta, isFlying: true);
        }
    }

    private PickupInfo InfoOf(string pickupName) => databaseManager.GetInfo<PickupInfo>(pickupName);

    private PickupContainer? Find(int id) => Find(pickupContainers, id) ?? Find(deferredPickupContainers, id);

    private static PickupContainer? Find(List<PickupContainer> pickups, int id)
    {
        foreach (var pickup in pickups)
            if (pickup.GetInstanceID() == id) return pickup;
        return null;
    }

    /// <summary>The pickup that another can join. Never one that respawns: it would give the added amount again and again.</summary>
    private PickupContainer? GetPickupForJoin(PickupInfo info, Vector3 position)
    {
        foreach (var pickup in pickupContainers)
            if (pickup is { IsCollected: false, RespawnTime: <= 0 } && pickup.Info == info
                && Vector3.Distance(pickup.Position, position) < JoinDistance) return pickup;
        return null;
    }

    private int Throw(string pickupName, int amount, bool destroyIfOutVisibleRange, bool join, DeferredPickupEssence flight, bool isFind)
    {
        var pickup = new PickupContainer(generatorID.GetUniqueID(), InfoOf(pickupName))
        {
            Amount = amount, DestroyIfOutVisible = destroyIfOutVisibleRange, DeferredJoin = join, DeferredPickupInstance = flight, IsFind = isFind,
        };
        deferredPickupContainers.Add(pickup);
        Show(pickup);
        return pickup.GetInstanceID();
    }

    /// <summary>
    /// Goes backwards, so that removing the current pickup shifts only those already seen. If a
    /// listener removes more, the index is cut to the new count: at 5 with 3 left, it goes on at 2.
    /// Those not yet seen only move to lower indices, so none is skipped, though one may be seen
    /// twice.
    /// </summary>
    private void ProcessingContainers(Vector3 player)
    {
        bool isDriving = playerManager.IsPlayerCarDrive();
        // A listener may remove any number of others meanwhile.
        for (int i = pickupContainers.Count - 1; i >= 0; i = Math.Min(i, pickupContainers.Count) - 1)
        {
            var pickup = pickupContainers[i];
            float distance = Vector3.Distance(player, pickup.Position);
            // One collected at 100 s with a respawn time of 30 stays collected up to 130 s. The
            // step that frees it does nothing else; the next one can show it or give it out.
            if (pickup.IsCollected) pickup.IsCollected = Clock.Now <= pickup.PickupTime + pickup.RespawnTime;
            else if (isDriving ? IsInDriversReach(pickup.Position - player) : distance < ReachOf(pickup) && Clock.Now >= pickup.FreeFrom) PickUp(pickup);
            else CheckVisual(pickup, distance);
        }
    }

    private static float ReachOf(PickupContainer pickup) => pickup.Info is QuestPickup ? QuestPickThreshold : PickThreshold;

    /// <summary>
    /// A sphere about a high seat would miss things beside the wheels: 2.6 m below and 1 m aside is
    /// 2.8 m away, yet inside this cylinder.
    /// </summary>
    private static bool IsInDriversReach(Vector3 way) => MathF.Abs(way.Y) < VehiclePickHeight && way.Flat().Length() < VehiclePickThreshold;

    /// <summary>
    /// A flight that completes in one step is landed in the next, which gives the frames between
    /// them time to draw its last stretch.
    /// </summary>
    private void ProcessingDeferredContainers(Vector3 player)
    {
        for (int i = deferredPickupContainers.Count - 1; i >= 0; i--)
        {
            var pickup = deferredPickupContainers[i];
            var flight = pickup.DeferredPickupInstance!;
            if (!flight.IsComplete)
            {
                flight.Step(Clock.Delta, player);
                continue;
            }
            (pickup.Position, pickup.DeferredPickupInstance) = (flight.Position, null);
            deferredPickupContainers.RemoveAt(i);
            // The landed pickup is in neither list here, so it can't find itself. Adding it to the
            // ground list before this search would let it join itself and double its amount.
            if (pickup.DeferredJoin && GetPickupForJoin(pickup.Info, pickup.Position) is { } joined)
            {
                joined.Amount += pickup.Amount;
                Hide(pickup);
                continue;
            }
            pickupContainers.Add(pickup);
            Rest(pickup);
        }
    }

    /// <summary>
    /// It is marked as collected before the event and the grant, so that a pickup which a listener
    /// creates with join isn't added to this one and lost with it. The final removal also copes
    /// with a listener that has removed it already.
    /// </summary>
    private void PickUp(PickupContainer pickup)
    {
        Hide(pickup);
        (pickup.IsCollected, pickup.PickupTime) = (true, Clock.Now);
        soundManager.Play(pickup.Info.SoundType, pickup.Position, 0);
        eventController.RaiseEvent<PickupCollectedEvent>(new(pickup.GetInstanceID(), pickup.Info));
        grants.Grant(pickup.GetInstanceID(), pickup.Info, pickup.Amount, pickup.IsFind);
        if (pickup.RespawnTime <= 0) Remove(pickup);
    }

    private void CheckVisual(PickupContainer pickup, float distance)
    {
        if (distance < PickupVisibleRange && pickup.PickupObjectInstance == null)
        {
            Show(pickup);
            Rest(pickup);
        }
        else if (distance > PickupHideRange)
        {
            if (pickup.DestroyIfOutVisible) Remove(pickup);
            else Hide(pickup);
        }
    }

    /// <summary>
    /// Call it only for a pickup without a model, or the former one would never return to the pool.
    /// When the pool can give none, the pickup works unseen, and CheckVisual tries again in each
    /// step while it lies near the player.
    /// </summary>
    private void Show(PickupContainer pickup)
    {
        if (!poolManager.CanGive(PickupObject.Template)) return;
        var shown = pickup.PickupObjectInstance = poolManager.GetFromPool<PickupObject>(PickupObject.Template, pickup.GetInstancePosition());
        shown.Show(pickup.Info, pickup.IsFind);
        // A delta of 0 sets ring, trail and scale for the first frame without advancing the
        // growth, so a reused model doesn't appear in its former state.
        shown.UpdateProcess(0, isFlying: pickup.DeferredPickupInstance != null);
    }

    private void Rest(PickupContainer pickup)
    {
        if (pickup.PickupObjectInstance is not { } shown) return;
        // For a pickup at height 10 the ray runs from 10.4 down to 9.6. Without a hit the model
        // stays at the pickup's own position with a level ring.
        var ground
            = World.Physics.Ray(pickup.Position + Vector3.UnitY * GroundLook, -Vector3.UnitY, 2 * GroundLook, MissionLayers.Ground(World.Layers));
        shown.Rest(ground.Found ? ground.Point : pickup.Position, pickup.Rotation, ground.Found ? ground.Normal : Vector3.UnitY);
    }

    /// <summary>
    /// Clearing the reference matters as much as the return: the pool may lend the model to another
    /// pickup, which this one would then go on moving. Calling it twice does no harm.
    /// </summary>
    private void Hide(PickupContainer pickup)
    {
        if (pickup.PickupObjectInstance == null) return;
        poolManager.ReturnToPool(pickup.PickupObjectInstance);
        pickup.PickupObjectInstance = null;
    }

    private void Remove(PickupContainer pickup)
    {
        Hide(pickup);
        // The result of the first removal tells whether it lay on the ground; otherwise it is
        // looked for among the flights. One in neither list is ignored.
        if (!pickupContainers.Remove(pickup)) deferredPickupContainers.Remove(pickup);
    }
}
