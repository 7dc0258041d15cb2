using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>A projectile that flies along its forward axis under its own impulse. It can be heard.</summary>
public sealed class Rocket : Projectile
{
    /// <summary>How much the launcher's velocity must point the rocket's way to be added to it.</summary>
    private const float DotResultForAddOwnerVelocity = 0.3f;

    /// <summary>Metres by which its way may miss the hero for its blast to reach him.</summary>
    private const float Danger = 6;

    /// <summary>Angle to its way within which a torpedo finds an enemy, that at which it has missed him, and by which it turns in a second, in degrees.</summary>
    private const float SeekAngle = 12, MissAngle = 80, SeekRate = 60;

    /// <summary>
    /// The same for an enemy within so many metres. He circles beside the bow sooner than it can follow the view, so that he is under the crosshair and yet
    /// abeam of the torpedo.
    /// </summary>
    private const float CloseAngle = 110, CloseRate = 1500, Close = 12;

    /// <summary>Metres from a hull within which one of the hero's torpedoes strikes it, too, as it passes or bursts on the ground.</summary>
    private const float Fuse = 3;

    /// <summary>Seconds between two of a torpedo's puffs of bubbles, which hang in the water for a while and show its way.</summary>
    private const double PuffSeconds = 0.03;

    private static readonly (int Owner, float Distance) Nobody = (RuntimeIDUtils.UndefinedID, float.PositiveInfinity);

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    private readonly SimplePointVFXParameters puff = new(VisualEffectType.TorpedoBubbles);
    private readonly Collider[] hulls = new Collider[16];
    private double nextPuff;
    private (int Owner, float Distance) nearest = Nobody;
    private int? quarry;
    private int hiss;

    /// <summary>Speed in metres a second.</summary>
    public float Speed { get; init; } = 30;

    public bool UseGravity { get; init; }

    /// <summary>
    /// Whether it runs through water, and one of the hero's turns to a marked enemy who is near its way. An enemy's goes straight on: whoever swims across
    /// its way gets out of it.
    /// </summary>
    public bool Seeks { get; init; }

    public float GetSpeed() => Speed;

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        ControlledRigidbody.UsesGravity = UseGravity;
        var impulse = Transform.Forward * Speed;
        if (Vector3.Dot(Transform.Forward, velocity.Unit()) >= DotResultForAddOwnerVelocity) impulse += velocity;
        ControlledRigidbody.Push(impulse, ForceMode.VelocityChange);
        hiss = soundManager.Play(SoundType.JetpackEngine, Transform, 0);
    }

    public override void ProceedOnFixedUpdate()
    {
        if (Seeks)
        {
            LeaveBubbles();
            if (IsPlayers)
            {
                Seek();
                var (hull, last) = (FindHull(), nearest);
                if (hull.Distance > last.Distance)
                {
                    ForceOnCollisionEnter(last.Owner, Transform.Position, Transform.Forward);
                    return;
                }
                nearest = hull;
            }
        }
        base.ProceedOnFixedUpdate();
    }

    public override void PreReturned()
    {
        soundManager.Stop(hiss);
        (quarry, nearest) = (null, Nobody);
        base.PreReturned();
    }

    protected override (Vector3 Place, float Seconds)? FindThreat(Vector3 hero, Vector3 velocity)
    {
        var way = hero + Vector3.UnitY - Transform.Position;
        float along = Vector3.Dot(way, Transform.Forward);
        // Whoever fires at a runner aims ahead of him.
        float seconds = along / Speed;
        return along > 0 && MathF.Min(MissOf(way), MissOf(way + velocity * seconds)) < Danger ? (Transform.Position, seconds) : null;
    }

    protected override int FindStruck(Collider other)
    {
        int struck = base.FindStruck(other);
        return struck == RuntimeIDUtils.UndefinedID && Seeks && IsPlayers ? FindHull().Owner : struck;
    }

    /// <summary>Finds the nearest vehicle within reach of its fuse, and the way to its hull.</summary>
    private (int Owner, float Distance) FindHull()
    {
        var found = Nobody;
        int count = World.Physics.Overlap(Probe.Sphere(Transform.Position, Fuse), World.Layers.Mask(MissionLayers.Vehicle), hulls);
        Collider[] own = count > 0 ? currentActorProcessor.GetPlayerColliders() : [];
        foreach (var hull in hulls.AsSpan(0, count))
        {
            int owner = RuntimeIDUtils.OwnerOf(hull);
            float distance = Vector3.Distance(hull.ClosestPoint(Transform.Position), Transform.Position);
            if (owner != RuntimeIDUtils.UndefinedID && distance < found.Distance && !own.Contains(hull)) found = (owner, distance);
        }
        return found;
    }

    private void Seek()
    {
        quarry ??= Marks.FindEnemy(Transform.Position, Transform.Forward, SeekAngle)
            ?? Marks.FindEnemy(Transform.Position, Transform.Forward, CloseAngle, Close);
        if (quarry is not { } enemy || Marks.GetPlace(enemy) is not { } place) return;
        var way = place + Vector3.UnitY - Transform.Position;
        var (missAngle, rate) = way.Length() < Close ? (CloseAngle, CloseRate) : (MissAngle, SeekRate);
        if (Vectors.Angle(Transform.Forward, way) > missAngle) return;
        Transform.Rotation = Rotations.Toward(Transform.Rotation, Rotations.Look(way), rate * Clock.Step);
        ControlledRigidbody.Velocity = Transform.Forward * ControlledRigidbody.Velocity.Length();
    }

    private void LeaveBubbles()
    {
        if (Clock.Now < nextPuff) return;
        nextPuff = Clock.Now + PuffSeconds;
        puff.Set(Transform.Position);
        vfxManager.EmitEffect(puff);
    }

    private float MissOf(Vector3 way) => Vector3.Distance(way, Transform.Forward * Vector3.Dot(way, Transform.Forward));
}
