using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Quest.Brawl;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Neighbours;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Sounds;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>
/// The base of all owners of vehicles that the hero does not drive. Hits, explosions, knocks, kicks, grabs, status effects and loot are the same for
/// all of them; a derived class decides how its vehicles are shown and updated.
/// </summary>
public abstract class VehicleHolder<T> : VehicleKeeper<T>, IVehicleManager, IKickableManager, ITelekinesisReactable, ICarThrowable, ICrushableManager,
    IJumperReactableManager, IDropResources, IFractionEntityContainer where T : VehicleContainer
{
    /// <summary>Speed that a kick gives, in metres a second.</summary>
    private const float MinVelocity = 10, MaxVelocity = 20;

    /// <summary>
    /// Speed that a knock must give a vehicle before it harms it, in metres a second; less is its own settling, or somebody leaning on it.
    /// </summary>
    private const float MinKnock = 1;

    /// <summary>Speed from which a heavy vehicle crushes, in metres a second. Whoever drives into one that stands only has a crash.</summary>
    private const float MinCrushingSpeed = 2;

    /// <summary>How many times heavier than another it must be to press that flat, and to do so with all of its weight.</summary>
    private const float LeastOutweighing = 2, FullOutweighing = 4;

    /// <summary>Height of a normal below which it comes from above.</summary>
    private const float FromAbove = -0.7f;

    /// <summary>
    /// Speed with which a survivor bounces off a heavy vehicle, ahead and up, in metres a second. Then he is struck again instead of being pushed along.
    /// </summary>
    private const float ShoveSpeed = 4, ShoveLift = 1.5f;

    /// <summary>Seconds in which one that the hero throws has gone some eight metres.</summary>
    private const float AtArmsLength = 0.35f;

    private const float ExplosionDirectionYOffset = 0.1f;

    /// <summary>Speed that a blast gives at most, in metres a second, or it would shoot a bicycle over the roofs.</summary>
    private const float MostBlastSpeed = 7;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IDestroyedVehiclesManager destroyedVehiclesManager = null!;
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;
    [Inject] private IVehicleDeliveryManager deliveryManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IResourceLootManager lootManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    protected IPlayerManager Player => playerManager;

    private VehicleHitEffects HitEffects => field ??= new(Depot.Effects, Depot.Sounds, Clock);

    // Handing over.

    public abstract void AddVehicleControl(VehicleStatus vehStatus);

    public VehicleStatus? RemoveVehicleControl(int id)
    {
        if (Find(id) is not { } vehicle) return null;
        vehicle.Status.ResetSoundController();
        return Remove(vehicle);
    }

    public bool ForcedRemoveObjectByID(int id) => RemoveVehicleControl(id) != null;

    /// <summary>Clears an area of vehicles. What a quest needs, or the hero has ordered, is only moved aside.</summary>
    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (Find(idObject) is not { } vehicle || (!IsNeeded(vehicle) && ForcedRemoveObjectByID(idObject))) return;
        var size = vehicle.Info.VehicleDimensions;
        var aside = VelmorUtils.RandomPointOnCircleEdge(radius + MathF.Max(size.X, size.Z) / 2, World.Random);
        vehicle.Transform.Position = roadManager.GetGroundedVehicleMap().FindFreeRoadPoint(worldPos, vehicle.Transform.Rotation, size / 2)?.Point
            ?? worldPos + aside;
        vehicle.Body.Wake();
    }

    // Questions.

    public bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot)
    {
        var place = Find(id)?.Transform;
        (pos, rot) = place != null ? (place.Position, place.Rotation) : (Vector3.Zero, Quaternion.Identity);
        return place != null;
    }

    public void GetVehiclesPositionByName(string vehicleName, List<Vector3> positions, int percentHPCarFail)
    {
        foreach (var vehicle in Held)
        {
            var status = vehicle.Status;
            if (status.Info.GetName() == vehicleName && MathF.Round(status.CurrentHealth / status.MaxHealth * 100) > percentHPCarFail && IsListed(vehicle))
                positions.Add(vehicle.Transform.Position);
        }
    }

    public bool HasDriver(int id) => Find(id) is { Status.HasDriver: true };

    public VehicleInfo? FindInfo(int id) => Find(id)?.Info;

    /// <summary>Whether the hero gets in as he stands. Nobody does where the engine burns: the blast would be his end.</summary>
    public virtual bool IsPlayerCanGetInVehicle(int id)
        => Find(id) is { Status: { AerostatController: null, PlayerCantUse: false, IsTelekinesisActive: false }, Crew: not { IsLeaving: true } } vehicle
            && !(vehicle.IsAblaze && vehicle.Info.BlowsUp)
            && vehicle.Info.InteractDotRange.InRange(Math.Clamp(Vector3.Dot(vehicle.Transform.Up, playerManager.GetPlayerTransform().Up), -1, 1));

    public bool GetDistance(int id, Vector3 pos, out float distance)
    {
        distance = Find(id) is { } vehicle ? Vector3.Distance(pos, vehicle.Transform.Position) : float.MaxValue;
        return IsContainsParentId(id);
    }

    /// <summary>Finds the faction of a vehicle: that of the first who sits in it.</summary>
    public bool TryGetEntityFraction(int id, out FractionType fraction)
    {
        var seats = Find(id)?.Status.NPCs;
        var first = seats?[SitPosition.Driver] ?? seats?[SitPosition.FirstPassenger];
        fraction = first?.NPCInfo.Fraction ?? FractionType.None;
        return first != null;
    }

    // Harm.

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { Status.IsAlive: true };

    public void Hit(HitParams hitParams)
    {
        if (PassOn<IHitReceiverManager>(hitParams.OwnerId, hitParams.OtherId) is { } next) next.Hit(hitParams);
        if (Find(hitParams.OwnerId) is not { } vehicle) return;
        bool survives = true;
        if (CanHitCrew && vehicle.Crew?.TryHit(hitParams) == true) TellHealth(vehicle, hitParams.OtherId, hitParams.DamageType);
        else
        {
            if (HitEffects.ShowHit(vehicle, hitParams)) vehicle.Presenter.Dents.Add(hitParams);
            survives = Harm(vehicle, hitParams.OtherId, hitParams.Damage, hitParams.DamageType);
        }
        vehicle.Crew?.NoticeAttacker(hitParams.OtherId);
        if (survives && hitParams.OtherId == playerManager.GetPlayerID() && hitParams.Damage > 0)
            Report(hitParams.DamageType is DamageType.Blunt or DamageType.Slice ? Criminal.MeleeHitCar : Criminal.RangeHitCar, vehicle.ID);
    }

    public void HitMelee(HitParams hitParams) => Hit(hitParams);

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
        => Hit(VehicleUtils.PlainHit(targetID, zoneOwnerID, damage, damageType, closestPoint, Vector3.UnitY));

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType,
        float force, ForceMode applyForceMode, HitCondition optionalConditions)
    {
        if (PassOn<IExplodableManager>(id, initiatorID) is { } next)
            next.Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode, optionalConditions);
        if (Find(id) is not { } vehicle) return;
        if (IsPlayers(initiatorID) && IsBlastACrime) Report(Criminal.RangeHitCar, id);
        if (Harm(vehicle, initiatorID, damage, damageType)) Blow(vehicle, explosionDirection, force, applyForceMode);
    }

    public virtual void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (Find(ownerID) is not { } vehicle) return;
        if (vehicle.Presenter.NeedDropToRagdoll(collision, vehicle.Info)) vehicle.Crew?.ThrowOut();
        float knock = collision.Impulse.Length() / vehicle.Body.Mass;
        var heavy = Depot.Find(otherID) is { Info.CrushingDamage: > 1 } other && other.Body.Velocity.Length() > MinCrushingSpeed ? other : null;
        // What drives off before such a weight gets under it all the same.
        if (heavy != null) knock = MathF.Max(knock, SpeedOnto(heavy, collision.Normal));
        if (knock < MinKnock) return;
        // Of two cars that run into each other, both are bent alike, however little one of them is shoved.
        bool isVehicle = collision.OtherBody?.Object.Layer == vehicle.Body.Object.Layer;
        float struck = isVehicle ? MathF.Max(knock, Vector3.Dot(collision.RelativeVelocity, collision.Normal)) : knock;
        float bending = struck * vehicle.Presenter.GetBendingShare(collision);
        // The hero's own vehicle makes the noise of their crash.
        if (!playerManager.IsCarIDPlayer(otherID)) HitEffects.ShowCrash(otherID, collision, vehicle.HasPanes ? bending : 0);
        vehicle.Presenter.Dents.Add(collision, bending);
        if (heavy != null) Crush(vehicle, heavy, knock);
        else if (!IsJustThrown(vehicle)) Harm(vehicle, otherID, DamageOf(vehicle, collision, knock), DamageType.Collision);
    }

    public void Crush(int id, int heavyID, float speed)
    {
        if (PassOn<ICrushableManager>(id) is { } next) next.Crush(id, heavyID, speed);
        if (Find(id) is { } vehicle && Depot.Find(heavyID) is { } heavy) Crush(vehicle, heavy, speed);
    }

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (PassOn<IKickableManager>(id) is { } next) next.Kick(id, parameters, kickPos, kickDir);
        if (Find(id) is not { } vehicle) return;
        Depot.Sounds.Play(VehicleSounds.HardCrash, kickPos, 0);
        if (vehicle.Crew is { IsLeaving: true } crew) crew.ThrowOut();
        Hit(VehicleUtils.PlainHit(id, playerManager.GetPlayerID(), parameters.Damage, DamageType.Blunt, kickPos, kickDir));
        if (Find(id) != vehicle) return;
        vehicle.Status.FlungAt = Clock.Now;
        var body = vehicle.Body;
        body.PushAt(kickDir * Math.Clamp(parameters.GetForceByMass(body.Mass) / body.Mass, MinVelocity, MaxVelocity), kickPos,
            ForceMode.VelocityChange);
    }

    // Powers.

    public virtual bool Grab(int id, Vector3 velocity)
    {
        if (PassOn<ITelekinesisReactable>(id) is { } next) return next.Grab(id, velocity);
        if (Find(id) is not { } vehicle || !YieldsToPowers) return false;
        (vehicle.Status.IsTelekinesisActive, vehicle.Status.FlungAt) = (true, Clock.Now);
        vehicle.Body.Velocity = velocity;
        return true;
    }

    public void Push(int id, Vector3 velocity)
    {
        if (PassOn<ITelekinesisReactable>(id) is { } next) next.Push(id, velocity);
        else if (Grab(id, velocity)) GrabEnd(id);
    }

    public void GrabEnd(int id) => Find(id)?.Status.IsTelekinesisActive = false;

    /// <summary>Throws a vehicle. After a full throw the first thing that it meets finishes it.</summary>
    public bool Throw(int id, Vector3 velocity, bool changeVehicleHealth)
    {
        if (PassOn<ICarThrowable>(id) is { } next) return next.Throw(id, velocity, changeVehicleHealth);
        if (changeVehicleHealth && YieldsToPowers && Find(id) is { Info.Invulnerable: false, Status: var status })
            status.CurrentHealth = MathF.Min(status.CurrentHealth, 1);
        return Grab(id, velocity);
    }

    public Transform? GetTransformForGrab(int id) => YieldsToPowers ? Find(id)?.Transform : null;

    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (PassOn<IJumperReactableManager>(id) is { } next) next.ApplyJumperForce(id, force);
        else if (YieldsToPowers) Find(id)?.Body.Push(force, ForceMode.VelocityChange);
    }

    public override void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (PassOn<IRopeDraggableManager>(id) is { } next) next.Drag(id, atPosition, velocity);
        if (Find(id) is not { } vehicle) return;
        base.Drag(id, atPosition, velocity);
        vehicle.Status.FlungAt = Clock.Now;
        vehicle.Crew?.NoticeAttacker(playerManager.GetPlayerID());
        if (vehicle.Info.Kind.IsRidden) vehicle.Crew?.ThrowOut();
        Report(Criminal.RopeDragCar, id);
    }

    public override void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (!YieldsToPowers) return;
        bool isRobot = Find(targetID) is { Status.IsRobot: true };
        if (PassOn<IAerostatAttacherManager>(targetID) is not { } next) base.AttachAerostat(targetID, worldAttachPoint);
        else if (!isRobot) next.AttachAerostat(targetID, worldAttachPoint);
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => Find(id)?.Info.IgnoreStatusEffect(effectType) ?? true;

    public virtual void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (Find(stuff.TargetID) is not { } vehicle) return;
        vehicle.UpdateStatusEffect(stuff);
        if (!vehicle.Status.IsAlive) Destroy(vehicle, IsPlayers(stuff.OwnerID));
    }

    public bool RemoveStatusEffect(StatusEffectStuff stuff)
    {
        Find(stuff.TargetID)?.RemoveStatusEffect(stuff);
        return true;
    }

    public bool IsCanDrop(int id) => YieldsToPowers && Find(id) is { Info.IsAvailableForCraftAbility: true };

    public void DropResources(int id)
    {
        if (PassOn<IDropResources>(id) is { } next) next.DropResources(id);
        if (Find(id) is not { Info: { DropPreset: not "" } info } vehicle) return;
        Quest.VehicleLooted(id);
        vehicle.Crew?.ThrowOut();
        lootManager.Loot(info.GetName(), info.DropPreset, info.EndLootEffect, vehicle.Transform.Position);
        RemoveVehicleControl(id);
    }

    // The law. A holder whose vehicles the police use declares itself an IPolicemanHolder.

    /// <summary>Tells each living constable in a vehicle, and after them the vehicle itself.</summary>
    public void GetAlivePolicemenPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var vehicle in Held)
        {
            if (!vehicle.Status.IsAlive) continue;
            var place = vehicle.Transform.Position;
            NPCInfo? last = null;
            foreach (var (_, person) in vehicle.Status.NPCs)
                if (IsPoliceman(person) && !person.IsDead) positions.Add(new(person.NPCID, place, PolicemanType.NpcInVehicle) { Person = last = person.NPCInfo });
            if (last != null) positions.Add(new(vehicle.ID, place, TypeOf(vehicle.Info)) { Rotation = vehicle.Transform.Rotation, Person = last });
        }
    }

    /// <summary>Whether a vehicle is the police's, also while only dead ones sit in it.</summary>
    public bool IsIDPoliceman(int id) => Find(id) is { } vehicle && HasPolice(vehicle, onlyAlive: false);

    public bool IsPlayerDetector() => true;

    protected static bool HasPolice(T vehicle, bool onlyAlive)
    {
        foreach (var (_, person) in vehicle.Status.NPCs)
            if (IsPoliceman(person) && !(onlyAlive && person.IsDead)) return true;
        return false;
    }

    /// <summary>Gives a vehicle that is about to be disturbed to another holder, if this one can't deal with that. False where it stays.</summary>
    protected virtual bool TryHandOver(T vehicle) => false;

    /// <summary>Whether one that the next hit finishes has only left his hands: it shall not burst in his face.</summary>
    private bool IsJustThrown(T vehicle) => vehicle.Status.CurrentHealth <= 1 && Clock.Now - vehicle.Status.FlungAt < AtArmsLength;

    /// <summary>The harm done by a crash.</summary>
    /// <param name="knock">Speed that it gives the vehicle, in metres a second.</param>
    protected virtual float DamageOf(T vehicle, in Contact collision, float knock) => knock;

    /// <summary>Throws a vehicle that survives a blast.</summary>
    protected virtual void Blow(T vehicle, Vector3 direction, float force, ForceMode mode) => vehicle.Body.Push(direction * force, ForceMode.Impulse);

    /// <summary>Throws one on wheels by a blast, which lifts it and makes it tumble.</summary>
    /// <param name="multiplier">How many times harder it is thrown than a person.</param>
    protected static void Toss(T vehicle, Vector3 direction, float force, ForceMode mode, float multiplier)
    {
        var push = (direction + Vector3.UnitY * ExplosionDirectionYOffset) * (force * multiplier);
        if (mode == ForceMode.Impulse) push = push.ClampLength(MostBlastSpeed * vehicle.Body.Mass);
        vehicle.Body.Push(push, mode);
        vehicle.Body.Twist(push, mode);
    }

    protected virtual void Destroy(T vehicle, bool isPlayerKill)
    {
        if (isPlayerKill)
        {
            expManager.AddExperience(ExperienceGainEventType.DestroyVehicle);
            Report(Criminal.KillCar, vehicle.ID);
            if (BrawlAction(vehicle.Status) is { } action) brawlScoreManager.OnBrawlAction(action);
        }
        bool isHisDoing = isPlayerKill || vehicle.Status.IsFlung(Clock.Now);
        int victims = vehicle.Crew?.Perish(isHisDoing ? playerManager.GetPlayerID() : RuntimeIDUtils.UndefinedID) ?? 0;
        if (isHisDoing) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.KillDriverOrPassenger, victims);
        destroyedVehiclesManager.DestroyVehicle(Remove(vehicle));
    }

    /// <summary>Brawl action for which wrecking one counts, if any.</summary>
    protected virtual string? BrawlAction(VehicleStatus status) => status.Info.Kindred == Kindred.None ? "Brawl/CivilCar" : "Brawl/PoliceCar";

    /// <summary>Whether a shot through the window can reach those inside. Otherwise the vehicle takes it for them.</summary>
    protected virtual bool CanHitCrew => true;

    /// <summary>Whether a blast is a crime even if the vehicle survives it.</summary>
    protected virtual bool IsBlastACrime => false;

    /// <summary>Whether its vehicles can be grabbed, thrown, hung on balloons, sent up by jump pads and taken apart.</summary>
    protected virtual bool YieldsToPowers => true;

    /// <summary>Whether harm to its vehicles is a crime.</summary>
    protected virtual bool IsUnderTheLaw => true;

    /// <summary>Whether <see cref="GetVehiclesPositionByName"/> tells of it.</summary>
    protected virtual bool IsListed(T vehicle) => true;

    protected bool IsGroundComing(Vector3 place) => World.Companion<LocationGround>().IsComing(place);

    protected bool IsOfQuest(int vehicleId) => questVehicleAdapter.IsIDQuestVehicle(vehicleId);

    /// <summary>Whether a quest needs a vehicle, or the hero has ordered it.</summary>
    protected bool IsNeeded(T vehicle) => IsOfQuest(vehicle.ID) || deliveryManager.IsDeliveredVehicle(vehicle.ID);

    /// <summary>Whether nobody would miss it. What the hero has ordered waits where he left it, however far he goes: he has paid for it.</summary>
    /// <param name="isLeftBehind">By the holder's own rule for ordinary vehicles.</param>
    protected bool MayVanish(T vehicle, bool isLeftBehind) => isLeftBehind && !IsNeeded(vehicle);

    private static bool IsPoliceman(NPCStatus person) => person.NPCInfo.Fraction == FractionType.Police;

    private static PolicemanType TypeOf(VehicleInfo info) => info.Prototype switch
    {
        VehiclePrototype.Tank => PolicemanType.Tank,
        VehiclePrototype.Heli => PolicemanType.Helicopter,
        VehiclePrototype.Aircraft => PolicemanType.Aircraft,
        VehiclePrototype.Transformer => PolicemanType.Transformer,
        _ => PolicemanType.Car,
    };

    /// <summary>Hands a vehicle over before it is disturbed, and answers its new owner; none where it stays.</summary>
    private TOwner? PassOn<TOwner>(int id) where TOwner : class, IDialableManager
        => Find(id) is { } vehicle && TryHandOver(vehicle) ? Depot.Dialer.Dial<TOwner>(id) : null;

    /// <summary>Hands a vehicle over in the same way, but only if the culprit has provoked it.</summary>
    private TOwner? PassOn<TOwner>(int id, int culprit) where TOwner : class, IDialableManager
        => Find(id) is { } vehicle && vehicle.Status.IsProvoked(IsPlayers(culprit)) ? PassOn<TOwner>(id) : null;

    private bool IsPlayers(int id)
        => playerManager.IsHeroOrHisVehicle(id) || Depot.IsFlung(id);

    /// <summary>Harms a vehicle by the weight of another that runs into it.</summary>
    private void Crush(T vehicle, VehicleContainer heavy, float knock)
    {
        float outweighing = heavy.Body.Mass / vehicle.Body.Mass, damage = knock * heavy.Info.CrushingDamage * MathF.Min(1, outweighing / FullOutweighing);
        if (!Harm(vehicle, heavy.ID, damage, DamageType.Collision, outweighing > LeastOutweighing ? heavy.ID : null)) return;
        var way = (vehicle.Transform.Position - heavy.Transform.Position).Flat().Unit();
        vehicle.Body.Velocity = heavy.Body.Velocity + way * ShoveSpeed + Vector3.UnitY * ShoveLift;
    }

    /// <summary>The speed with which a heavy vehicle runs into another, or stands on its roof.</summary>
    /// <param name="normal">Points from it into the other.</param>
    private static float SpeedOnto(VehicleContainer heavy, Vector3 normal)
        => normal.Y < FromAbove ? heavy.Body.Velocity.Length() : Vector3.Dot(heavy.Body.Velocity, normal.Flat().Unit());

    /// <summary>Harms a vehicle, and answers whether it is still there.</summary>
    private bool Harm(T vehicle, int otherID, float damage, DamageType type, int? crusherID = null)
    {
        bool isPlayers = IsPlayers(otherID);
        float before = vehicle.Status.CurrentHealth;
        vehicle.Damage(isPlayers ? damage * playerManager.GetDamageModifier(type) : damage, crusherID);
        if (!isPlayers) vehicle.Mishaps += before - vehicle.Status.CurrentHealth;
        TellHealth(vehicle, otherID, type);
        // A quest that is lost by this takes its vehicles away at once.
        if (Find(vehicle.ID) != vehicle) return false;
        if (!vehicle.Status.IsAlive) Destroy(vehicle, isPlayers);
        return vehicle.Status.IsAlive;
    }

    private void TellHealth(T vehicle, int otherID, DamageType type)
        => Quest.VehicleChangeHPAction(vehicle.ID, otherID, vehicle.Status.CurrentHealth, vehicle.Status.MaxHealth, type);

    private void Report(Criminal crime, int id)
    {
        if (IsUnderTheLaw) policeManager.PlayerCreateCriminal(crime, id, playerManager.GetPlayerPosition());
    }
}
