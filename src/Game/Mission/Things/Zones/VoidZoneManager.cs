/*
 * Runs the hazard zones and hits what is inside them. The Create methods put zones into
 * dynamicZones through Begin, where they stay until their lifetime ends or they are removed; the
 * location's zones are rebuilt into staticVoidZones and work while their object is activated. A
 * slow update calls UpdateVoidZones, in which Process overlaps each zone with the physics world
 * and dials the hits, and Keep shows the zone and lists its sound. Hits run other code in the
 * middle of a pass, so zones may be added or removed meanwhile.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Shapes;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Sounds;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Things.Zones;

/// <summary>Owns the hazard zones, those that weapons leave and those of the location, and damages whatever is inside.</summary>
public sealed class VoidZoneManager : HelperManager<StaticVoidZone>, IVoidZoneManager, ISoundBehaviourHolder
{
    private const float SlowUpdatePeriod = 0.235f;

    /// <summary>Height above and below a point in which its ground is looked for, in metres.</summary>
    private const float HeightAbove = 1, HeightCheckMultiplier = 4;

    private readonly List<VoidZoneContainer> dynamicZones = [];
    /// <summary>
    /// The zones still to come in the running pass. It is a copy, since a hit may change
    /// dynamicZones, and a zone added meanwhile waits for the next pass.
    /// </summary>
    private readonly Stack<VoidZoneContainer> updateZones = new(10);
    private readonly Dictionary<StaticVoidZone, VoidZoneContainer> staticVoidZones = [];
    /// <summary>
    /// Process reads this while its hits run, so code that a hit can reach needs a buffer of its
    /// own. Its length also limits how many colliders one overlap can return.
    /// </summary>
    private readonly Collider[] overlapResults = new Collider[300];
    private readonly List<SoundPlaces> tupleSoundPoints = [];
    private readonly HashSet<int> present = [];
    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private int effectsMade;

    public VoidZoneManager() => slowUpdateProc = new(UpdateVoidZones, SlowUpdatePeriod);

    public int DynamicCount => dynamicZones.Count;

    /// <summary>Whether the space of each zone is drawn in translucent red.</summary>
    public bool IsDebug { get; set; }

    private RandomSource Random => field ??= World.RandomFor("Zones");

    private LayerMask OverlapLayerMask => MissionLayers.Moving(World.Layers) | World.Layers.Mask(MissionLayers.Prop);

    public override void PostResolved()
    {
        base.PostResolved();
        // Ends the dynamic zones of all initiators; those of the location stay.
        playerManager.AddListener<PlayerDieEvent>(_ => Remove(static _ => true), EventContextType.Scene);
    }

    /// <summary>
    /// Hands out the live list, which each pass clears and fills anew.
    /// </summary>
    public IReadOnlyList<SoundPlaces> GetInfoForSoundBehaviours() => tupleSoundPoints;

    public void CreateVoidZone(int initiatorID, string voidZoneType, ITopology topology)
    {
        if (FindInfo(voidZoneType) is { } info && ShapeOf(info, topology) is { } shape) Begin(new(info, initiatorID, shape, Clock.Now));
    }

    public void CreateRoundVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius)
    {
        if (FindInfo(voidZoneType) is not { } info) return;
        // Acid that lands in a puddle of its kind adds no second one. It slows at once whoever is
        // in the first, whose lifetime runs on unchanged.
        if (voidZoneType == VoidZoneType.SlowingAcid && FindCovering(info, point) is { } puddle) SlowAllIn(puddle);
        else Begin(new(info, initiatorID, Round(info, point, radius), Clock.Now));
    }

    public void CreateBoxVoidZone(int initiatorID, string voidZoneType, Vector3 point, Quaternion rotation, Vector3 size)
    {
        if (FindInfo(voidZoneType) is { } info) Begin(new(info, initiatorID, Box(info, point, rotation, size), Clock.Now));
    }

    public void CreateMultiEffectVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius)
    {
        // Without ground under the middle there is no zone at all, while a flame without ground is
        // merely left out, so there may be fewer than EffectsCount. The flames are only for show:
        // the space that does damage comes from the first shape.
        if (FindInfo(voidZoneType) is not { } info || GroundAt(point, HeightAbove + HeightCheckMultiplier) is not { } middle) return;
        var zone = new VoidZoneContainer(info, initiatorID, Round(info, middle, radius), Clock.Now);
        for (int i = 0; i < info.EffectsCount; i++)
        {
            var aside = Random.InDisc() * radius;
            if (GroundAt(point + new Vector3(aside.X, 0, aside.Y), HeightCheckMultiplier) is { } spot)
                zone.Effects.Add(Round(info, spot, info.EffectsRadius));
        }
        // Comes last because Begin plays the effects that are listed by then; a flame added later
        // would not be started with them.
        Begin(zone);
    }

    public void RemoveZonesOf(int initiatorID) => Remove(zone => zone.InitiatorID == initiatorID);

    protected override void UpdateSectorContainersHandler()
    {
        // Hidden before the containers are dropped, as they hold the effects by which the playing
        // ones are stopped. The new containers start hidden, and the next pass shows those that
        // are active.
        foreach (var zone in staticVoidZones.Values) SetShown(zone, false);
        staticVoidZones.Clear();
        foreach (var placed in AllObjects)
            if (FindInfo(placed.VoidZoneName) is { } info && ShapeOf(info, placed) is { } shape)
                staticVoidZones[placed] = new(info, RuntimeIDUtils.UndefinedID, shape, Clock.Now);
    }

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private void Remove(Predicate<VoidZoneContainer> isMeant) => dynamicZones.RemoveAll(zone =>
    {
        if (!isMeant(zone)) return false;
        // Also clears IsShown, by which a running pass knows that a zone still on its stack has
        // ended.
        SetShown(zone, false);
        return true;
    });

    private VoidZoneInfo? FindInfo(string voidZoneType)
        => voidZoneType is "" or VoidZoneType.None ? null : databaseManager.GetInfo<VoidZoneInfo>(voidZoneType);

    /// <summary>
    /// The ray starts HeightAbove over the point and depth counts from there, so a depth of 5
    /// reaches 4 metres below the point, and 4 reaches 3. Null if it meets no fixed ground.
    /// </summary>
    private Vector3? GroundAt(Vector3 point, float depth)
        => World.Physics.Ray(point + Vector3.UnitY * HeightAbove, -Vector3.UnitY, depth, MissionLayers.FixedGround(World.Layers))
            is { Found: true } ground ? ground.Point : null;

    private VoidZoneEffectParameters? ShapeOf(VoidZoneInfo info, ITopology topology) => topology switch
    {
        IBox box => Box(info, Vector3.Transform(box.Center, box.LocalToWorldMatrix), box.Rotation, box.Size),
        ISphere sphere => Round(info, Vector3.Transform(sphere.Center, sphere.LocalToWorldMatrix), sphere.Radius),
        _ => null,
    };

    private VoidZoneEffectParameters Round(VoidZoneInfo info, Vector3 point, float radius)
    {
        var effect = NewEffect(info);
        effect.Set(point, radius);
        return effect;
    }

    private VoidZoneEffectParameters Box(VoidZoneInfo info, Vector3 point, Quaternion rotation, Vector3 size)
    {
        var effect = NewEffect(info);
        effect.Set(point, rotation, size);
        return effect;
    }

    /// <summary>Starts an effect, with a number of its own by which it is stopped.</summary>
    private VoidZoneEffectParameters NewEffect(VoidZoneInfo info)
    {
        var effect = new VoidZoneEffectParameters();
        effect.Set(info.EffectType, ++effectsMade);
        return effect;
    }

    /// <summary>
    /// The zone is seen and heard at once, but its first hits wait for the next pass.
    /// </summary>
    private void Begin(VoidZoneContainer zone)
    {
        dynamicZones.Add(zone);
        SetShown(zone, true);
        soundManager.Play(zone.Parameters.StartSound, zone.Shape.Position, 0);
    }

    private void SetShown(VoidZoneContainer zone, bool isShown)
    {
        // Stands before the early return so that a change of IsDebug also reaches zones that are
        // shown already. The effects below start or stop only when the state really changes.
        SetOutlined(zone, isShown && IsDebug);
        if (zone.IsShown == isShown) return;
        zone.IsShown = isShown;
        foreach (var effect in zone.Effects)
        {
            if (isShown) vfxManager.PlayEffect(effect);
            else vfxManager.StopEffect(effect);
        }
    }

    private void SetOutlined(VoidZoneContainer zone, bool isOutlined)
    {
        if (isOutlined == (zone.Outline != null)) return;
        zone.Outline?.Destroy();
        zone.Outline = isOutlined ? Object.AddChild("Zone") : null;
        if (zone.Outline is not { } outline) return;
        var (shape, red) = (zone.Shape, new Material { Name = "Zone", Colour = new(1, 0, 0, 1) });
        outline.Transform.Place(shape.Position, shape.Rotation);
        var model = zone.IsBox ? Shapes.Box("Zone", new(-shape.Size / 2, shape.Size / 2), red) : Shapes.Sphere("Zone", shape.Radius, red);
        outline.Add(new ModelRenderer { Model = model, OwnsModel = true, CastsShadow = false })
            .Values.Set(LookNames.Colour, new Vector4(1, 1, 1, 0.5f));
    }

    /// <summary>
    /// Height is left out: with a radius of 3, a point 2 metres aside and 5 above is still covered.
    /// The first match wins, not the nearest.
    /// </summary>
    private VoidZoneContainer? FindCovering(VoidZoneInfo info, Vector3 point)
        => dynamicZones.Find(zone => zone.Parameters.EffectType == info.EffectType
            && (zone.Shape.Position - point).Flat().Length() <= zone.Shape.Radius);

    /// <summary>
    /// Works outside the tick: HitObjects is left alone, so the regular hits keep their rhythm.
    /// </summary>
    private void SlowAllIn(VoidZoneContainer zone)
    {
        if (zone.Parameters.StatusEffectType.IsNone) return;
        // Not the shared buffer: a hit of a running pass may be what has spat this acid.
        var inside = new Collider[overlapResults.Length];
        foreach (var collider in inside.AsSpan(0, World.Physics.Overlap(zone.Space, OverlapLayerMask, inside)))
            if (RuntimeIDUtils.OwnerOf(collider) is var id and not RuntimeIDUtils.UndefinedID)
                AddStatus(zone, StatusEffectType.Slow, id, collider, collider.ClosestPoint(zone.Shape.Position));
    }

    private void UpdateVoidZones()
    {
        tupleSoundPoints.Clear();
        foreach (var zone in dynamicZones) updateZones.Push(zone);
        while (updateZones.TryPop(out var zone))
        {
            // The hero's death, in this very pass, has ended it.
            if (!zone.IsShown) continue;
            Process(zone);
            // Tested after Process, so a zone still hits in the pass that ends it. With a lifetime
            // of 1 and passes 0.235 apart from its creation on, it is kept at 0.94, and at 1.175
            // it hits once more and goes. IsShown is read again because a hit may have ended the
            // zone.
            if (zone.IsShown && Clock.Now - zone.CreateTime < zone.Parameters.LifeTime) Keep(zone);
            else if (dynamicZones.Remove(zone)) SetShown(zone, false);
        }
        foreach (var (placed, zone) in staticVoidZones)
        {
            if (placed.IsAlive && ObjectIsActivated(placed))
            {
                Process(zone);
                Keep(zone);
            }
            else SetShown(zone, false);
        }
    }

    private void Keep(VoidZoneContainer zone)
    {
        SetShown(zone, true);
        if (zone.Sound.Sound != VoidZoneType.None) tupleSoundPoints.Add(zone.Sound);
    }

    private void Process(VoidZoneContainer zone)
    {
        present.Clear();
        var (info, now) = (zone.Parameters, Clock.Now);
        foreach (var collider in overlapResults.AsSpan(0, World.Physics.Overlap(zone.Space, OverlapLayerMask, overlapResults)))
        {
            int id = RuntimeIDUtils.OwnerOf(collider);
            // One owner may have many colliders; only the first that is found counts, so a zone
            // hits it once a pass.
            if (id == RuntimeIDUtils.UndefinedID || !present.Add(id)) continue;
            if (!zone.HitObjectsFirstTime.TryGetValue(id, out double entered)) entered = zone.HitObjectsFirstTime[id] = EntryTimeOf(id);
            // Passes round the tick up: at 0.235 seconds apart, a TicPeriod of 0.5 gives a hit in
            // every third pass, after about 0.7 seconds. The last hit is kept when somebody
            // leaves, so stepping out and in again brings no earlier one.
            if (zone.HitObjects.TryGetValue(id, out double lastHit) && now - lastHit < info.TicPeriod) continue;
            zone.HitObjects[id] = now;
            var point = collider.ClosestPoint(zone.Shape.Position);
            // A damage curve is read at the seconds since entry, 0 for somebody who has just come
            // in; without a curve each tick does the same damage.
            float damage = info.Damage?.At((float)(now - entered)) ?? info.DamagePerTic;
            universalDialer.Dial<IVoidZoneReactable>(id).HitByVoidZone(id, zone.InitiatorID, damage, info.DamageType, point);
            if (!info.StatusEffectType.IsNone) AddStatus(zone, info.StatusEffectType.Name, id, collider, point);
        }
        // Forgets who has left, so that the curve begins anew on return. Removing entries while
        // enumerating a Dictionary is allowed in modern .NET, adding them is not.
        foreach (int id in zone.HitObjectsFirstTime.Keys)
            if (!present.Contains(id)) zone.HitObjectsFirstTime.Remove(id);
    }

    /// <summary>Time at which an object came into the zones. The damage curve goes on across those that overlap.</summary>
    private double EntryTimeOf(int id)
    {
        // Somebody who entered one zone at 10 and an overlapping one at 12 starts in the second at
        // 2 seconds on the curve, not at 0. Only dynamic zones are asked.
        foreach (var zone in dynamicZones)
            if (zone.HitObjectsFirstTime.TryGetValue(id, out double entered)) return entered;
        return Clock.Now;
    }

    private void AddStatus(VoidZoneContainer zone, string status, int id, Collider collider, Vector3 point)
    {
        // On a bone, the place of a status is an offset from that bone.
        var bone = NearestBone(zone.Parameters, collider, point);
        statusEffectManager.AddStatus(status, id, zone.InitiatorID, bone != null ? Vector3.Zero : point, bone);
    }

    private static BodyBone? NearestBone(VoidZoneInfo info, Collider collider, Vector3 point)
    {
        // Without a bone the status is placed at the point itself. IsRunning is asked because the
        // hit that was dialled just before may have taken the collider out of play.
        if (!info.CanAttachToBone || !collider.IsRunning || collider.Object.Root.FindBelow<ModelHelper>() is not { } model) return null;
        // The people in a vehicle are not what burns.
        if (collider.Object.Layer == collider.World.Layers[MissionLayers.Vehicle]) return null;
        BodyBone? nearest = null;
        // Stays null if the model has none of the listed bones; of two equally near, the earlier
        // in the list is kept.
        foreach (var kind in info.AvailableBones)
            if (model.GetBodyBone(kind) is { } bone && (nearest == null || DistanceTo(bone) < DistanceTo(nearest))) nearest = bone;
        return nearest;

        // Squared, as the distances are only compared with each other.
        float DistanceTo(BodyBone bone) => Vector3.DistanceSquared(bone.Transform.Position, point);
    }
}
