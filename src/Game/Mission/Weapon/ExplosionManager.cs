using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Weapon;

/// <summary>
/// Creates explosions. Effects, sound and the push of loose bodies come at once. For each entity with an id damage is queued, and applied to one of
/// them per frame, so that a large explosion spreads its work.
/// </summary>
public sealed class ExplosionManager : Component, IExplosionManager, IPostResolved
{
    public const string IgnoreForceTag = "IgnoreExplosionForce";

    /// <summary>Metres below the surface from which a blast throws up water in place of fire, and from which it does not break through it.</summary>
    private const float ShallowWater = 0.8f, DeepWater = 3;

    /// <summary>Metres below a blow to the ground at which water still splashes, since its blast begins above the ground.</summary>
    private const float AnkleDeep = 0.35f;

    private const float ShakeEffectDistance = 20, AdditionalRangeCoefForBf = 1.5f;

    /// <summary>Distance in metres within which a blast has no direction of its own, and throws a thing upward.</summary>
    private const float LeastOffset = 0.01f;

    private readonly Dictionary<ExplosionType, ExplosionParameters> explosionParameters = [];
    private readonly SizedExplosionParameters vfxParameters = new();
    private readonly Collider[] hitColliders = new Collider[300];
    private readonly Hit[] cover = new Hit[16];
    private readonly HashSet<int> hitIds = [];
    private readonly Queue<ExplosionOrder> explosions = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    public required LayerMask ExplosionLayerMask { get; init; }

    /// <summary>Layers that shelter from a blast.</summary>
    public required LayerMask CheckHidingLayerMask { get; init; }

    public void PostResolved() => explosions.Clear();

    public void InitExplosion(int initiatorID, ExplosionType explosionType, Vector3 point, HitCondition optionalConditions = HitCondition.None,
        Collider[]? ignoredColliders = null)
    {
        if (explosionType is ExplosionType.None or ExplosionType.NoExplosion) return;
        var blast = GetExplosionByType(explosionType);
        float playerDistance = Vector3.Distance(point, playerManager.GetPlayerPosition());
        if (blast.NeedCameraShakeEffect && playerDistance <= ShakeEffectDistance)
            cameraManager.StartCameraEffect(CameraEffectType.Shake, 1 - playerDistance / ShakeEffectDistance);
        // One that neither hurts nor pushes is only seen: it would knock people off the balloon that it ties to them.
        if (blast.Range > 0 && (blast.MaxDamage != 0 || blast.MaxForce != 0)) Strike(blast, initiatorID, point, optionalConditions, ignoredColliders);

        var (effect, place, sound) = FindEffect(blast, point);
        vfxParameters.Set(effect);
        vfxParameters.Set(place, blast.Range);
        vfxManager.EmitEffect(vfxParameters);
        soundManager.Play(sound, point, 0);
        battlefieldManager.RegisterSource(initiatorID, BfSourceType.Explosion, point, blast.Range * AdditionalRangeCoefForBf);
    }

    protected override void OnLateFrame()
    {
        if (!explosions.TryDequeue(out var order)) return;
        universalDialer.Dial<IExplodableManager>(order.TargetID).Explode(order.TargetID, order.InitiatorID, order.ClosestPoint, order.Direction,
            order.Damage, order.DmgType, order.Force, order.ApplyForceMode, order.OptionalConditions);
    }

    protected override void OnDisable() => explosions.Clear();

    private ExplosionParameters GetExplosionByType(ExplosionType type)
    {
        if (explosionParameters.TryGetValue(type, out var blast)) return blast;
        if (!Enum.IsDefined(type)) throw new ArgumentException($"Not found explosion parameters for type '{type}'.");
        return explosionParameters[type] = databaseManager.GetInfo<ExplosionParameters>(ExplosionParameters.NameOf(type));
    }

    /// <summary>
    /// Finds what is seen and heard of a blast, and where: nothing burns or smokes under water, and what reaches the surface rises from there. A heavy landing,
    /// which raises dust on land, only splashes.
    /// </summary>
    private (string Effect, Vector3 Place, string Sound) FindEffect(ExplosionParameters blast, Vector3 point)
    {
        var (effect, sound) = (blast.EffectType, blast.SoundType);
        bool breaksWater = effect is VisualEffectType.ExplosionFire or VisualEffectType.ExplosionWater;
        bool raisesDust = effect is VisualEffectType.ExplosionDust or VisualEffectType.ExplosionMassiveDust;
        var lowest = raisesDust ? point - Vector3.UnitY * AnkleDeep : point;
        if ((!breaksWater && !raisesDust) || !waterManager.IsInWater(lowest, out float surface)) return (effect, point, sound);
        if (raisesDust) return (VisualEffectType.ExplosionWater, point.WithY(surface), SoundType.Plunge);
        if (surface - point.Y < ShallowWater) return (effect, point, sound);
        return surface - point.Y > DeepWater ? (VisualEffectType.ExplosionUnderWater, point, sound) : (VisualEffectType.ExplosionWater, point.WithY(surface), sound);
    }

    private void Strike(ExplosionParameters blast, int initiatorID, Vector3 point, HitCondition conditions, ReadOnlySpan<Collider> ignored)
    {
        float bonus = initiatorID == playerManager.GetPlayerID() ? 1 + statsManager.GetStatValue(StatTypes.HeavyDamage) : 1;
        hitIds.Clear();
        int count = World.Physics.Overlap(Probe.Sphere(point, blast.Range), ExplosionLayerMask, hitColliders);
        foreach (var collider in hitColliders.AsSpan(0, count))
        {
            int id = RuntimeIDUtils.OwnerOf(collider);
            bool hasOwner = id != RuntimeIDUtils.UndefinedID;
            bool takesNotice = hasOwner ? !hitIds.Contains(id) : collider.Body != null && collider.Object.Tag != IgnoreForceTag;
            if (!takesNotice || ignored.Contains(collider)) continue;
            var closest = collider.ClosestPoint(point);
            if (IsHidden(collider, point, closest, ignored)) continue;

            var offset = closest - point;
            if (offset.Length() < LeastOffset)
                offset += new Vector3(World.Random.Range(-LeastOffset, LeastOffset), LeastOffset, World.Random.Range(-LeastOffset, LeastOffset));
            float falloff = MathF.Max(0, 1 - offset.Length() / blast.Range);
            if (!hasOwner) collider.Body!.Push(offset.Unit() * (blast.MaxForce * falloff), blast.ApplyForceMode);
            else if (hitIds.Add(id))
            {
                explosions.Enqueue(new(id, initiatorID, closest, offset.Unit(), blast.MaxDamage * falloff * bonus, blast.DmgType,
                    blast.MaxForce * falloff, blast.ApplyForceMode, conditions));
            }
        }
    }

    private bool IsHidden(Collider collider, Vector3 point, Vector3 closest, ReadOnlySpan<Collider> ignored)
    {
        // The ray ends just short, or the ground on which a thing stands would hide it.
        float distance = Vector3.Distance(point, closest) - LeastOffset;
        if (distance <= 0) return false;
        int count = World.Physics.RayAll(point, closest - point, distance, CheckHidingLayerMask, cover);
        foreach (var hit in cover.AsSpan(0, count))
            if (hit.Collider != collider && !ignored.Contains(hit.Collider!)) return true;
        return false;
    }

    private readonly record struct ExplosionOrder(int TargetID, int InitiatorID, Vector3 ClosestPoint, Vector3 Direction, float Damage,
        DamageType DmgType, float Force, ForceMode ApplyForceMode, HitCondition OptionalConditions);
}
