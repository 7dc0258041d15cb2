using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>
/// A projectile that is thrown with an initial velocity and falls. One that somebody throws at the hero by hand is announced where it will land, so that he
/// can get away from there.
/// </summary>
public sealed class Grenade : Projectile
{
    /// <summary>Metres beyond its blast within which it is still announced.</summary>
    private const float Margin = 4;

    /// <summary>Seconds of its flight that are looked ahead, and those between two points of it.</summary>
    private const float LongestFlight = 6, PartSeconds = 0.06f;

    [Inject] private IDatabaseManager databaseManager = null!;
    private Vector3? landing;
    private double landsAt;
    private float reach;

    /// <summary>Rate at which it tumbles end over end, in radians a second. Only what is thrown by hand does.</summary>
    public float Tumble { get; init; }

    /// <summary>Shows on the ground how far its blast will reach.</summary>
    public BlastRing? Ring { get; init; }

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        (ControlledRigidbody.Velocity, ControlledRigidbody.AngularVelocity) = (velocity, Transform.Right * Tumble);
        landing = null;
        if (Ring == null || IsPlayers) return;
        reach = MathF.Max(VoidZoneRadius, databaseManager.GetInfo<ExplosionParameters>(ExplosionParameters.NameOf(ExplosionType)).Range);
        FindLanding(velocity);
        if (landing is { } place) Ring.Show(place, reach);
    }

    public override void PreReturned()
    {
        Ring?.Hide();
        base.PreReturned();
    }

    protected override (Vector3 Place, float Seconds)? FindThreat(Vector3 hero, Vector3 velocity)
        => landing is { } place && Vector3.Distance(hero, place) < reach + Margin ? (place, (float)Math.Max(0, landsAt - Clock.Now)) : null;

    private void FindLanding(Vector3 velocity)
    {
        var (place, fall) = (Transform.Position, World.Physics.Gravity * PartSeconds);
        for (float time = 0; time < LongestFlight && landing == null; time += PartSeconds)
        {
            var way = (velocity + fall / 2) * PartSeconds;
            var hit = World.Physics.Ray(place, way.Unit(), way.Length(), MissionLayers.FixedGround(World.Layers));
            if (hit.Found) (landing, landsAt) = (FindZonePlace(hit.Point, way), Clock.Now + time);
            (place, velocity) = (place + way, velocity + fall);
        }
    }
}
