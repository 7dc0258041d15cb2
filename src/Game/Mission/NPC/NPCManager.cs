/*
 * Keeps the people on foot: a status is made with health and looks, a body comes from the pool,
 * and TakeControlAboveNPC joins them in a container in the registry, until TryRemoveNPCControl
 * hands both back. Queries by number search that registry and give a neutral answer for somebody
 * who is not in it. Falls and hits are orders, which NPCStates and NPCHits carry out at the start
 * of a physics step, before the people think. PostResolved has to run before the first step or
 * frame, since it creates the updater that they call.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Modules;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.NPC.Upkeep;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC;

/// <summary>
/// Takes people over, releases them, and updates them. All that affects a fight happens in the physics step, so that it is independent of the frame
/// rate. <see cref="NPCStates"/>, <see cref="NPCHits"/> and <see cref="NPCTargetSelection"/> do the three larger parts of the work.
/// </summary>
[Singleton]
public sealed class NPCManager : Component, INPCManager, IModularEntityManager<NPCContainer>, IBattlefieldReact, IPostResolved
{
    /// <summary>
    /// Highest share of his health at which a companion still takes a kit: of 200 points, he takes
    /// one at 170 and refuses it at 190.
    /// </summary>
    private const float MinPercentTeammateHpToUseMedKit = 0.9f;

    /// <summary>Seconds for which somebody counts as chasing the hero's car after he has said so.</summary>
    private const float ChaseMarkTime = 1;

    /// <summary>
    /// Instances to create ahead of each body that is met in the streets: of one that all of a kind have, of one that a kind draws from many, and of a robot's.
    /// </summary>
    private const int BodiesOfKind = 20, BodiesOfSkin = 4, BodiesOfRobot = 1;

    /// <summary>Metres within which two of a group would be seen to have the same body.</summary>
    private const float TwinDistance = 14;

    /// <summary>Speed of the hero in metres a second below which whoever jumps aside only makes room for him, and minds nothing.</summary>
    private const float PolitePace = 2;

    [Inject] private BindoraContext context = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private NPCStates states = null!;
    [Inject] private NPCHits hits = null!;
    [Inject] private NPCTargetSelection targets = null!;
    [Inject] private NPCHitEffects voices = null!;
    [Inject] private BehaviourLibrary<NPCBehaviourController> behaviours = null!;
    [Inject] private INpcMaintainer npcMaintainer = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    /// <summary>
    /// Tells other modules of arrivals and departures; at both moments the person is in the
    /// registry and can be looked up by his number.
    /// </summary>
    private readonly EventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<NPCContainer>> modularEventController = new();
    /// <summary>
    /// Scratch list of IDInBattlefield, kept to spare an allocation in each call. Its content means
    /// nothing between calls.
    /// </summary>
    private readonly List<BattlefieldMemberInfo> battlefieldMembers = [];
    private NPCInternalLogicUpdater npcInternalLogic = null!;
    /// <summary>
    /// Read only through IdChasingVehicleNPC, which checks the time; the number stays here after
    /// the mark has lapsed.
    /// </summary>
    private (int Id, double Until) chaser = (RuntimeIDUtils.UndefinedID, 0);
    /// <summary>
    /// Starts at negative infinity so that the chase is allowed from the first moment, even while
    /// the clock stands at zero.
    /// </summary>
    private double chaseForbiddenUntil = double.NegativeInfinity;

    EventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<NPCContainer>>
        IEventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<NPCContainer>>.Events => modularEventController;

    /// <summary>
    /// The mark lapses by itself unless it is renewed: set at 10 s, it holds up to 11 s, and then
    /// the undefined number is returned. Whoever sets it last replaces the one before.
    /// </summary>
    public int IdChasingVehicleNPC
    {
        get => Clock.Now > chaser.Until ? RuntimeIDUtils.UndefinedID : chaser.Id;
        set => chaser = (value, Clock.Now + ChaseMarkTime);
    }

    public void PostResolved()
    {
        npcInternalLogic = context.InjectDependenciesTo<NPCInternalLogicUpdater>();
        gameConditionHolder.AddCondition(this);
        _ = new OnSceneUnloadInstanceDisabler(Object, loadSceneManager);
        Preload();
    }

    // Coming and going.

    public int SpawnSmartNPC(string npcName, Vector3 position, Quaternion rotation) => Spawn(CreateUnlikeNeighbours(npcName, null, position), position, rotation);

    /// <summary>
    /// Spawns somebody with a wished body; an empty string leaves him the one drawn to differ from
    /// his neighbours. A wish needs a kind with a SkinType, from whose bodies it is chosen.
    /// </summary>
    public int SpawnSmartNPC(string npcName, NPCBehaviourType behaviour, Vector3 position, Quaternion rotation, string body)
    {
        var status = CreateUnlikeNeighbours(npcName, behaviour, position);
        if (body != "")
        {
            // The wish is expressed by exclusion: with bodies a, b and c and a wish for b, a and c
            // are passed as worn. This has to happen before Spawn, which picks the model by the
            // status.
            var looks = databaseManager.GetInfo(status.NPCInfo.SkinType);
            status.VisualConfig = looks.Draw(World.Random, worn: [.. looks.Body.Where(other => other != body)]) with { SkinMaterial = 0 };
        }
        return Spawn(status, position, rotation);
    }

    /// <summary>
    /// Makes the state of a person without putting him into the world or the registry. A given
    /// number is kept, otherwise a new one is generated; likewise a missing behaviour falls back to
    /// that of his kind.
    /// </summary>
    public NPCStatus CreateStatus(string npcName, NPCBehaviourType? behaviour = null, int? id = null)
    {
        var info = databaseManager.GetInfo<NPCInfo>(npcName);
        // Both present and full health are scaled, so that he starts unhurt: a kind with 100
        // points and a multiplier of 1.5 starts with 150 of 150.
        float health = info.MaxHealth * playerManager.GetStatsMultiplier();
        return new(id ?? runtimeGeneratorID.GetUniqueID(), behaviour ?? info.PreferredBehaviour, info)
        {
            MaxHP = health,
            CurrentHP = health,
            CurrentEquilibriumPoints = info.MaxEquilibrium,
            VisualConfig = GetVisualConfig(info.SkinType) ?? new(World.Random.Range(0, int.MaxValue), []),
        };
    }

    /// <summary>
    /// Null means that the kind has no skins to draw from; CreateStatus then makes a configuration
    /// of a random number and an empty list.
    /// </summary>
    public NPCVisualConfig? GetVisualConfig(Key<NPCSkinInfo> skin) => skin.IsNone ? null : databaseManager.GetInfo(skin).Draw(World.Random);

    /// <summary>
    /// Puts a body under the control of a status, whether the body was just spawned or comes from
    /// elsewhere. The status must bring a number that is not registered yet.
    /// </summary>
    public void TakeControlAboveNPC(SceneObject model, NPCStatus status, Vector3? fallVelocity = null)
    {
        // Checked before anything is created, so that a refused call leaves registry, states and
        // listeners untouched.
        if (IsContainsParentId(status.NPCID)) throw new ArgumentException("NPC duplicate", nameof(status));
        var (info, behaviourType) = (status.NPCInfo, status.DefaultBehaviour);
        // Controller and behaviour are made by hand because they need this person's own status,
        // weapons and clock; the context then fills in their shared services.
        var controller = context.InjectDependenciesTo(new NPCController(status, npcMaintainer.GetPrepareWeapons(info)));
        var behaviour = context.InjectDependenciesTo(new NPCBehaviourController(controller, Clock));
        behaviour.SetBehaviourGraph(behaviourType, behaviours.Of(behaviourType));
        var container = new NPCContainer(status, controller, behaviour, info.Resists.IsNone ? null : databaseManager.GetInfo(info.Resists));
        // The event comes last, so that its listeners find him registered and his body already
        // handed to the states.
        registry.Add(container);
        states.Begin(container, model, fallVelocity);
        modularEventController.RaiseEvent<EntityControlAddedEvent>(new(container));
    }

    /// <summary>
    /// Replaces the graph of his container only; the preferred behaviour of his kind stays as it
    /// was. For an unknown number the library is not even asked.
    /// </summary>
    public void SetBehaviour(int id, NPCBehaviourType behaviour)
        => registry.Find(id)?.BehaviourController.SetBehaviourGraph(behaviour, behaviours.Of(behaviour));

    /// <summary>
    /// Ends the control but not the body: on true the caller owns the model and has to return it to
    /// the pool or use it on, as ForcedRemoveObjectByID does. On false both results are null.
    /// </summary>
    public bool TryRemoveNPCControl(int id, [NotNullWhen(true)] out NPCStatus? status, [NotNullWhen(true)] out SceneObject? model)
    {
        (status, model) = (null, null);
        if (registry.Find(id) is not { } container) return false;
        // The effects go first: they are taken off the body through the modules, which are about to forget him.
        statusEffectManager.RemoveTargetStatusEffects(id);
        // Raised while he is still registered and keeps his body, since listeners may need either;
        // End takes the body from him right after.
        modularEventController.RaiseEvent<EntityControlRemovedEvent>(new(container));
        (status, model) = (container.Status, states.End(container));
        container.BehaviourController.DeInit();
        registry.Remove(container);
        return true;
    }

    public bool ForcedRemoveObjectByID(int id)
    {
        if (!TryRemoveNPCControl(id, out _, out var model)) return false;
        poolManager.ReturnToPool(model);
        return true;
    }

    /// <summary>
    /// Goes by the preferred behaviour of the kind, so somebody who was merely given the
    /// QuestActor1 graph is removed too. People leave the registry while the loop runs over it,
    /// which its enumeration has to bear.
    /// </summary>
    public void RemoveAllNotQuestActorNPC()
    {
        foreach (var npc in registry)
            if (npc.Info.PreferredBehaviour != NPCBehaviourType.QuestActor1) ForcedRemoveObjectByID(npc.Id);
    }

    /// <summary>
    /// Makes room at a place: a dead person is removed, a living one who lies is shifted, and one
    /// who stands is left where he is.
    /// </summary>
    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (registry.Find(idObject) is not { } npc) return;
        if (npc.Status.IsDead) ForcedRemoveObjectByID(idObject);
        else if (npc.Ragdoll is { } ragdoll)
        {
            // Lies he 5 metres from the centre and the radius is 10, he ends up 15 metres away, at
            // the same height. All limbs get the same shift, which keeps his pose and the joints
            // together.
            var shift = (npc.GetInstancePosition() - worldPos).Flat().Unit() * radius;
            foreach (var limb in ragdoll.Bodies) limb.Transform.Position += shift;
        }
    }

    // Who is there, and how he is.

    public bool IsContainsParentId(int id) => registry.Find(id) != null;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => registry.GetIDsInSphereNonAlloc(center, radius, withIDs);

    /// <summary>
    /// Infinity for an unknown number makes any test for nearness fail without a check of its own.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => registry.Find(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    /// <summary>
    /// The distance is finite even for somebody who is absent: his infinite position is cut to
    /// float.MaxValue, and the result is false.
    /// </summary>
    public bool GetDistance(int id, Vector3 pos, out float distance)
    {
        distance = MathF.Min(Vector3.Distance(GetInstancePosition(id), pos), float.MaxValue);
        return IsContainsParentId(id);
    }

    public int GetNpcCount() => registry.Count;

    public int GetGuardNpcCount()
    {
        int count = 0;
        foreach (var npc in registry) count += npc.Status.IsGuard ? 1 : 0;
        return count;
    }

    /// <summary>
    /// Refills the caller's dictionary with the living, standing or lying; what it held before is
    /// lost.
    /// </summary>
    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var npc in registry)
            if (!npc.Status.IsDead) presenters.Add(npc.Id, npc.Presenter);
    }

    public Transform? GetTargetTransform(int id) => registry.Find(id)?.GetTargetTransform();

    public void CallOut(int id)
    {
        if (registry.Find(id) is { CurrentState: NPCState.Smart, Status.IsDead: false } npc) voices.Say(npc, npc.Info.VocalizeTaunt);
    }

    public bool IsNPCInRagdoll(int id) => registry.Find(id)?.CurrentState == NPCState.Ragdoll;

    /// <summary>
    /// Stricter than IsNPCAlive, which also accepts somebody who lies in the ragdoll state.
    /// </summary>
    public bool IsNPCAllRight(int id) => registry.Find(id) is { CurrentState: NPCState.Smart, Status.IsDead: false };

    public bool IsNPCAlive(int id) => registry.Find(id) is { Status: { CurrentHP: > 0, IsDead: false } };

    public Vector3? GetCrown(int id) => registry.Find(id)?.GetCrown();

    public bool IsLeftOut(int id)
    {
        const float leastSeen = 0.2f;
        // A missing person or renderer gives null, which does not match the pattern, so the answer
        // is then false.
        return registry.Find(id)?.Presenter.GetAnimator().Renderer is { Clearance: < leastSeen };
    }

    public float GetHealthShare(int id) => registry.Find(id) is { Status: var status } ? Math.Clamp(status.CurrentHP / status.MaxHP, 0, 1) : 0;

    public bool IsNpcTransformer(int id) => registry.Find(id)?.Info.IsTransformer == true;

    public FractionType? GetFraction(int id) => registry.Find(id)?.Info.Fraction;

    /// <summary>
    /// True for one and the same number, even an unregistered one. Apart from the collisions that
    /// his controller ignores, somebody who makes room also ignores the car of the hero.
    /// </summary>
    public bool IsNPCWithIdIgnoreOtherId(int id, int otherId)
        => id == otherId || (registry.Find(id)?.Controller is { } controller
            && (controller.IsIgnoreCollisionWithId(otherId) || (controller.MakesRoom && playerManager.IsCarIDPlayer(otherId))));

    public NPCTarget GetBestTargetForNPC(int id) => registry.Find(id) is { } npc ? targets.GetBestTarget(npc) : default;

    /// <summary>
    /// Clears and fills the caller's list with each pursuer and the bounds of his main collider.
    /// </summary>
    public void FindPursuers(int target, List<(int ID, Box Body)> pursuers)
    {
        pursuers.Clear();
        foreach (var npc in registry)
            if (IsPursuing(npc, target)) pursuers.Add((npc.Id, npc.Presenter.GetMainCollider().Bounds));
    }

    public bool IsPursuing(int id, int target) => registry.Find(id) is { } npc && IsPursuing(npc, target);

    public void ForgetEnemies(int id) => registry.Find(id)?.ForgetEnemies();

    public MapIconType GetMapIconTypeForNPC(int id) => registry.Find(id)?.IconType ?? MapIconType.None;

    // Orders.

    public void SetMapIconForNPC(int id, MapIconType type)
    {
        // Both are set because they serve different readers: the container's icon answers
        // GetMapIconTypeForNPC, while the controller's decides whether he counts as fighting. With
        // None he is thus no longer anybody's pursuer.
        if (registry.Find(id) is { } npc) npc.IconType = npc.Controller.CurrentMapIcon = type;
    }

    public void SetNPCCurrentHP(int id, int hp)
    {
        // Full health is raised if needed but never lowered: of 100 points, 150 gives 150 of 150,
        // and 40 gives 40 of 100. Zero and less are ignored, so nobody dies or revives by this.
        if (hp > 0 && registry.Find(id)?.Status is { IsDead: false } status) (status.CurrentHP, status.MaxHP) = (hp, MathF.Max(status.MaxHP, hp));
    }

    public void SetNPCRemovableInactiveSector(int id, bool isRemovable) => registry.Find(id)?.RemovableInactiveSector = isRemovable;

    public void DropNPCToRagdoll(int id, OrderExecute execute, Vector3 force, int otherId)
    {
        // Nobody is thrown by himself or by somebody whose collisions he ignores. Whether the hero
        // drives is noted now, as it may have changed when the order is carried out.
        if (!IsNPCWithIdIgnoreOtherId(id, otherId)) states.Drop(new(id, force, playerManager.IsPlayerCarDrive()), execute);
    }

    public void StayNPCInRagdoll(int id)
    {
        // Restarts the wait before he gets up, except while he is steady; otherwise repeated calls
        // could hold him on the ground for good.
        if (registry.Find(id) is { } npc && !npc.IsSteady(Clock.Now)) npc.RagdollController?.ResetStandupCheckTime();
    }

    public void JumpAside(int id, Vector3 dangerDirection, bool forceJump, bool isHeros)
    {
        if (registry.Find(id) is not { CurrentState: NPCState.Smart } npc || !npc.Controller.IsCanRollout()) return;
        // Both tests are needed, since SetBehaviour can give an actor another graph, or the
        // actor's graph to somebody of another kind.
        if (npc.Info.PreferredBehaviour == NPCBehaviourType.QuestActor1
            || npc.BehaviourController.CurrentBehaviourType == NPCBehaviourType.QuestActor1) return;
        // A forced jump skips the test of direction and chance.
        if (forceJump || ModelUtils.IsCanJumpAsideFromCar(npc.Presenter.GetTransform().Forward, dangerDirection, World.Random))
            LeapAndTakeOffence(npc, dangerDirection, isHeros);
    }

    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
    {
        if (registry.Find(objID) is not { } npc) return;
        battlefieldMembers.Clear();
        battlefieldManager.GetBattlefieldMembers(bfID, battlefieldMembers);
        foreach (var member in battlefieldMembers)
        {
            npc.AddBattlefieldMember(member.MemberID);
            // May be called again for the same blast: FeelBlast compares the time of its beginning
            // with the last one felt, so he flinches once. Adding a member twice has no effect
            // either.
            if (member.SourceType == BfSourceType.Explosion) npc.FeelBlast(member.InitCenter, member.InitRadius, member.Since);
        }
    }

    /// <summary>
    /// The latest call counts, even if it shortens the ban: 20 seconds given at 10 s last until 30
    /// s, but 3 more given at 12 s end it at 15 s.
    /// </summary>
    public void SetTimeForbiddenToChasePlayersCar(float seconds) => chaseForbiddenUntil = Clock.Now + seconds;

    public bool IsNpcCanChasePlayersCar() => Clock.Now > chaseForbiddenUntil;

    // The hero's companion.

    public void AddTargetForTeammate(int attackerId)
    {
        // Only the first living companion with the Teammate graph learns of the attacker.
        foreach (var npc in registry)
        {
            // A companion who hides takes no part in fights.
            if (npc.Status.IsDead || npc.BehaviourController.CurrentBehaviourType != NPCBehaviourType.Teammate) continue;
            npc.Status.AttackedByID(attackerId);
            return;
        }
    }

    public Transform? GetTeammateTransform() => registry.FindTeammate()?.GetTargetTransform();

    public (float Current, float Most)? GetTeammateHealth() => registry.FindTeammate() is { Status: var mate } ? (mate.CurrentHP, mate.MaxHP) : null;

    public Transform? FindPerson(NPCInfo kind)
    {
        foreach (var npc in registry)
            if (npc.Info == kind && !npc.Status.IsDead) return npc.GetTargetTransform();
        return null;
    }

    /// <summary>
    /// Heals the companion by a share of his full health. False means that nothing was changed,
    /// because there is no companion or he is too healthy.
    /// </summary>
    public bool RefreshTeammateHealth(float ratio)
    {
        if (registry.FindTeammate() is not { Status: var mate } npc || mate.CurrentHP > mate.MaxHP * MinPercentTeammateHpToUseMedKit) return false;
        // With 200 points in full and a ratio of 0.5, 50 become 150, and 150 become 200 instead of
        // 250. The displays below are updated afterwards because they show the new value.
        mate.CurrentHP = MathF.Min(mate.MaxHP, mate.CurrentHP + mate.MaxHP * ratio);
        states.ShowDamage(npc);
        questDataAdapter.UpdateSliderValues(mate.CurrentHP, mate.MaxHP);
        return true;
    }

    protected override void OnStep()
    {
        // Orders come first so that people think in the state in which falls and hits have left
        // them.
        ApplyOrders();
        npcInternalLogic.FixedUpdate();
    }

    protected override void OnFrame()
    {
        // There are no steps in a pause, in which an offer may give a hit back.
        if (Clock.Scale == 0) ApplyOrders();
        else npcInternalLogic.Update();
    }

    private void ApplyOrders()
    {
        // Falls before hits, so that a hit of the same step meets somebody who is already in his
        // new state.
        states.ApplyDrops();
        hits.ApplyAll();
    }

    /// <summary>
    /// Draws the looks anew if somebody near the place has the same body, whatever his kind. A
    /// neighbour 5 metres away counts, one 20 metres away does not.
    /// </summary>
    private NPCStatus CreateUnlikeNeighbours(string npcName, NPCBehaviourType? behaviour, Vector3 place)
    {
        var status = CreateStatus(npcName, behaviour);
        // A kind without skins has a single body, so there is nothing else to draw.
        if (status.NPCInfo.SkinType.IsNone) return status;
        HashSet<string> worn = [];
        foreach (var other in registry)
            if (Vector3.Distance(other.GetInstancePosition(), place) < TwinDistance) worn.Add(NPCModels.BodyOf(other.Status));
        if (worn.Contains(NPCModels.BodyOf(status))) status.VisualConfig = databaseManager.GetInfo(status.NPCInfo.SkinType).Draw(World.Random, worn);
        return status;
    }

    private int Spawn(NPCStatus status, Vector3 position, Quaternion rotation)
    {
        // The model follows from the looks in the status, which therefore have to be final by now.
        var model = poolManager.GetFromPool(NPCModels.Get(status), position, rotation);
        try
        {
            TakeControlAboveNPC(model, status);
        }
        catch (KeyNotFoundException)
        {
            // The body has no owner yet when a lookup fails, so it goes back to the pool before
            // the exception travels on.
            poolManager.ReturnToPool(model);
            throw;
        }

        return status.NPCID;
    }

    /// <summary>
    /// Lets him leap and hands the controller a callback that decides whether he takes it amiss.
    /// </summary>
    private void LeapAndTakeOffence(NPCContainer npc, Vector3 dangerDirection, bool isHeros)
    {
        var hero = playerManager.GetPlayerPosition();
        // Measured at the leap and kept for the callback, so that braking or speeding up
        // afterwards changes nothing. The hero's position for the police, in contrast, is read
        // when the callback runs.
        bool makesRoom = playerManager.GetPlayerVelocity().Length() < PolitePace;
        npc.Controller.SetMovementPoint(hero);
        var aside = playerManager.IsPlayerCarDrive() ? (npc.GetInstancePosition() - hero).Along(dangerDirection) : Vector3.Zero;
        npc.Controller.JumpAside(aside, () =>
        {
            // At 1.5 metres a second nobody minds, nor if the danger is not the hero's. At 3, a
            // policeman reports a crime, a civilian lets it pass, and anybody else treats the hero
            // as an attacker.
            if (makesRoom || !isHeros) return;
            if (npc.Info.Fraction == FractionType.Police)
                policeManager.PlayerCreateCriminal(Criminal.RangeHitNPC, npc.Id, playerManager.GetPlayerPosition());
            else if (npc.Info.Fraction != FractionType.Civilian) npc.Status.AttackedByID(playerManager.GetPlayerID());
        }, makesRoom);
    }

    /// <summary>Begins to read the models of all people. Called as soon as their mission is chosen, so that its loading screen need not wait for them.</summary>
    public static void PreloadModels(World world, IDatabaseManager database)
    {
        // Kinds without a ModelTemplate yield an empty name, and several records can share a
        // model; both are filtered out before reading.
        IEnumerable<ContentInfo> records = [.. database.GetAllInfoByType<NPCInfo>(), .. database.GetAllInfoByType<NPCSkinInfo>(),
            .. database.GetAllInfoByType<NPCWeaponInfo>()];
        world.Preload.Models(records.SelectMany(record => record.GetModels()).Where(model => model != "").Distinct());
    }

    /// <summary>
    /// IsAfter also holds while he has chosen no target, so an armed fighter on his feet then
    /// counts as pursuing whoever is asked about.
    /// </summary>
    private static bool IsPursuing(NPCContainer npc, int target) => npc.CurrentState == NPCState.Smart && npc.IsAfter(target);

    private void Preload()
    {
        PreloadModels(World, databaseManager);
        var kinds = databaseManager.GetAllInfoByType<NPCInfo>();
        World.Preload.Machines([.. kinds.Select(kind => kind.SmartOverrideAnimator).Distinct(), TransportNPCPresenter.Machine]);
        // A skinned pedestrian kind with 10 bodies reserves 4 of each, 40 in all; one without
        // skins reserves 20 of its only model. A transformer that reaches the second branch
        // reserves one, pedestrian or not, and the remaining kinds none.
        foreach (var kind in kinds)
            if (kind.CanBeSpawnedAsPedestrian && !kind.SkinType.IsNone)
                foreach (string body in databaseManager.GetInfo(kind.SkinType).Body) poolManager.Expect(NPCModels.Get(body), BodiesOfSkin);
            else if (kind.CanBeSpawnedAsPedestrian || kind.IsTransformer)
                poolManager.Expect(NPCModels.Get(kind.ModelTemplate), kind.IsTransformer ? BodiesOfRobot : BodiesOfKind);
    }
}
