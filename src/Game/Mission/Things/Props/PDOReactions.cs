using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Neighbours;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>Everything that the dialer can do to a prop. A hidden one ignores it, as when an explosion's order arrives after its end.</summary>
public abstract class PDOReactions : Component, ICollisionEnterManager, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager,
    IKickableManager, ITelekinesisReactable, IRopeDraggableManager, IAerostatAttacherManager, IAerostatMover, IDynamicObjectHolder,
    IStatusEffectReceiverManager, IDropResources
{
    /// <summary>Impulse that a bullet gives a loose prop, in newton seconds.</summary>
    private const float HitKickForce = 300;

    /// <summary>Share of a vehicle's speed with which what it has run over flies aside, its limit, and the radians that it turns on each metre.</summary>
    private const float AsideShare = 0.6f, MostAside = 9, AsideTurn = 0.5f;

    /// <summary>Mass in kilograms of a vehicle that rolls over what it has felled. A tree against a wall would stop even a tank.</summary>
    private const float RollingMass = 5000;

    /// <summary>Metres round a thing that a vehicle runs over within which everybody leaps aside, and the metres a second from which on he does.</summary>
    private const float LeapRange = 2, LeapSpeed = 3;

    private const float AerostatAccelerationMultiplier = 2, AerostatFollowAccelerationMultiplier = 2;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private IResourceLootManager lootManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IEvadeCarCollision[] people = null!;

    private readonly List<int> near = [];

    private protected Dictionary<int, PseudoDynamicObject> ObjectsById { get; } = [];

    public bool IsContainsParentId(int id) => ObjectsById.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(ObjectsById, center, radius, withIDs);

    public Vector3 GetInstancePosition(int id) => ObjectsById.GetValueOrDefault(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    public EntityType GetTargetType() => EntityType.PDO;

    /// <summary>Shares the speed out again, as between two free bodies: the solver has treated the resting prop as a wall.</summary>
    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (collision.OtherBody is not { } other || collision.Points.Count == 0 || Loosen(ownerID, PDOInteractionTypes.Collision) is not { } body)
            return;
        var (velocity, middle) = (collision.RelativeVelocity, VehicleUtils.GetCollisionHitEffectCoords(collision).Point);
        float total = body.Mass + other.Mass;
        body.PushAt(velocity * (other.Mass / total * body.Mass), middle, ForceMode.Impulse);
        var left = velocity * ((other.Mass - body.Mass) / total);
        if (otherID != playerManager.GetPlayerID()) other.Velocity = left;
        // The wheels that follow must not ride up on it.
        if (collision.Other.Object.Layer == World.Layers[MissionLayers.Vehicle])
        {
            body.Object.Layer = World.Layers[MissionLayers.Debris];
            ThrowAside(body, other.Transform, velocity);
            if (velocity.Length() > LeapSpeed) ScareOff(collision.Point, velocity.Unit(), playerManager.IsCarIDPlayer(otherID));
            if (other.Mass >= RollingMass) Find(ownerID)!.RollOver(other);
        }
        Hit(ownerID, otherID, Vector3.Dot(left, collision.Normal), DamageType.Collision, collision.Point, collision.Normal);
    }

    /// <summary>Whoever sits on a thing or stands beside it leaps aside, even if he did not see the vehicle come.</summary>
    private void ScareOff(Vector3 place, Vector3 way, bool isHeros)
    {
        foreach (var holder in people)
        {
            holder.GetIDsInSphereNonAlloc(place, LeapRange, near);
            foreach (int id in near) holder.JumpAside(id, way, forceJump: true, isHeros);
        }
    }

    public void Hit(HitParams hitParams)
    {
        HitMelee(hitParams);
        if (hitParams.DamageType == DamageType.Bullet && Find(hitParams.OwnerId)?.IsFirstBullet() == true)
            BodyOf(hitParams.OwnerId)?.PushAt(hitParams.HitDir.Unit() * HitKickForce, hitParams.HitPos, ForceMode.Impulse);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public void HitMelee(HitParams hitParams) => Find(hitParams.OwnerId)?.Hit(hitParams);

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        Loosen(id, PDOInteractionTypes.Explosion)?.Push(explosionDirection * force, applyForceMode);
        Hit(id, initiatorID, damage, damageType, closestPoint, explosionDirection);
    }

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (Find(id) is not { } prop) return;
        prop.MakeDynamic(PDOInteractionTypes.Kick);
        Hit(id, playerManager.GetPlayerID(), parameters.Damage, DamageType.Kick, kickPos, kickDir);
        BodyOf(id)?.PushAt(kickDir * parameters.GetForceByMass(prop.Info.BodyMass), kickPos, ForceMode.Impulse);
        Count(PDOAchievementTypes.OnKick(prop.Info.NameForAchievements));
    }

    public void Push(int id, Vector3 velocity) => Grab(id, velocity);

    public bool Grab(int id, Vector3 velocity)
    {
        Handle(id, PDOInteractionTypes.Pull)?.Velocity = velocity;
        return Find(id) != null;
    }

    public void GrabEnd(int id) { }

    public Transform? GetTransformForGrab(int id) => Find(id)?.Presenter!.Transform;

    public void Drag(int id, Vector3 atPosition, Vector3 velocity)
        => Handle(id, PDOInteractionTypes.Pull)?.PushAt(velocity, atPosition, ForceMode.VelocityChange);

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (Find(targetID) is not { AerostatController: null } prop || Handle(targetID, PDOInteractionTypes.Aerostat) is not { } body) return;
        prop.AerostatController = AerostatController.Tie(aerostatManager, this, targetID, body, worldAttachPoint,
            AerostatAccelerationMultiplier, AerostatFollowAccelerationMultiplier);
    }

    public void BlowBalloon(int attachedObjectId)
    {
        if (Find(attachedObjectId) is not { AerostatController: { } lift } prop) return;
        prop.AerostatController = null;
        prop.InteractedWith(playerManager.GetPlayerID());
        aerostatManager.RemoveBalloon(lift.Balloon);
    }

    public AerostatController? FindAerostat(int id) => Find(id)?.AerostatController;

    public float GetBalloonHeight() => AerostatHeights.PDOHeight;

    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (Find(idObject) is { IsDynamic: true } prop) prop.TogglePDO(false);
    }

    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (stuff is BurningStatusEffectStuff fire) Find(fire.TargetID)?.StartBurning(fire.Effect, fire.EffectWorldPosition);
    }

    public bool RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (stuff is BurningStatusEffectStuff) Find(stuff.TargetID)?.StopBurning();
        return true;
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => false;

    public void DropResources(int id)
    {
        if (Find(id) is not { Info: { CraftResourcesDropPreset: not "" } info } prop) return;
        lootManager.Loot(info.NameForAchievements, info.CraftResourcesDropPreset, info.EndLootEffect, prop.Centre);
        prop.ShowCopy(false);
        prop.TogglePDO(false);
        (prop as QuestPseudoDynamicObject)?.WasLooted = true;
    }

    public bool IsCanDrop(int id) => Find(id) is { Info.CraftResourcesDropPreset: not "" };

    private protected void Count(GameStatisticsType? statistic)
    {
        if (statistic is { } type) gameStatisticsManager.SendSimpleEvent(type, 1);
    }

    private PseudoDynamicObject? Find(int id) => ObjectsById.GetValueOrDefault(id) is { IsShown: true } prop ? prop : null;

    /// <summary>The prop's body. None unless it is loose.</summary>
    private Body? BodyOf(int id) => Find(id) is { IsDynamic: true } prop ? prop.Presenter!.Body : null;

    private Body? Loosen(int id, PDOInteractionTypes by)
    {
        Find(id)?.MakeDynamic(by);
        return BodyOf(id);
    }

    /// <summary>Loosens it by the hero's hand, which starts its time anew.</summary>
    private Body? Handle(int id, PDOInteractionTypes by)
    {
        var body = Loosen(id, by);
        Find(id)?.InteractedWith(playerManager.GetPlayerID());
        return body;
    }

    /// <summary>Throws it off to the nearer side, top first. It would ride along on the bonnet.</summary>
    private static void ThrowAside(Body body, Transform vehicle, Vector3 velocity)
    {
        var right = Vector3.Cross(Vector3.UnitY, velocity.Flat()).Unit();
        var side = Vector3.Dot(body.Transform.Position - vehicle.Position, right) < 0 ? -right : right;
        float speed = MathF.Min(velocity.Length() * AsideShare, MostAside);
        body.Velocity += side * speed + Vector3.UnitY * (speed / 2);
        body.AngularVelocity = Vector3.Cross(Vector3.UnitY, side) * (speed * AsideTurn);
    }

    private void Hit(int id, int otherID, float damage, DamageType damageType, Vector3 position, Vector3 direction)
        => Hit(new() { OwnerId = id, OtherId = otherID, Damage = damage, DamageType = damageType, HitPos = position, HitDir = direction });
}
