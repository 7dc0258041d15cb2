using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>Effects and sounds of hits on a vehicle.</summary>
public sealed class VehicleHitEffects(IVFXManager vfxManager, ISoundManager soundManager, Clock clock)
{
    /// <summary>Speed from which a crash is heard, in metres a second.</summary>
    private const float MinSpeedForLightCrashSound = 3, MinSpeedForHardCrashSound = 10;

    /// <summary>Seconds for which scraping along one thing counts as one crash.</summary>
    private const float CrashCooldown = 1;

    private readonly SimpleDirectedVFXParameters sparks = new(VisualEffectType.HitSparks), directedSparks = new(VisualEffectType.DirectedSparks),
        splinters = new(VisualEffectType.WoodExplosion);
    private readonly List<(int Id, double Time)> crashes = [];

    public void ShowHit(in HitParams hit)
    {
        if (hit.DamageType is DamageType.Blunt or DamageType.Slice) soundManager.Play(VehicleSounds.LightCrash, hit.HitPos, 0);
        if (hit.DamageType != DamageType.Bullet) return;
        sparks.Set(hit.HitPos, -hit.HitDir);
        vfxManager.EmitEffect(sparks);
    }

    /// <param name="isHeavy">Whether one of both presses the other flat.</param>
    /// <param name="isWooden">Whether it is a boat, whose planks splinter where a car throws sparks.</param>
    public void ShowCrash(int otherID, in Contact collision, bool isHeavy = false, bool isWooden = false)
    {
        float speed = Vector3.Dot(collision.RelativeVelocity, collision.Normal);
        if (speed < MinSpeedForLightCrashSound) return;
        while (crashes.Count > 0 && clock.Now - crashes[0].Time >= CrashCooldown) crashes.RemoveAt(0);
        foreach (var (id, _) in crashes)
            if (id == otherID) return;
        crashes.Add((otherID, clock.Now));
        bool isHard = isHeavy || speed > MinSpeedForHardCrashSound;
        if (isWooden)
        {
            splinters.Set(collision.Point, Vector3.UnitY);
            if (isHard) vfxManager.EmitEffect(splinters);
            soundManager.Play(isHard ? VehicleSounds.HardKnock : VehicleSounds.LightKnock, collision.Point, 0);
            return;
        }
        directedSparks.Set(collision.Point, collision.RelativeVelocity.Along(collision.Normal).Unit() + collision.RelativeVelocity);
        vfxManager.EmitEffect(directedSparks);
        soundManager.Play(isHard ? VehicleSounds.HardCrash : VehicleSounds.LightCrash, collision.Point, 0);
    }
}
