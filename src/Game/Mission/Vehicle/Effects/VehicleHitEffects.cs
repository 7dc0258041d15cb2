using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>Effects and sounds of hits on a vehicle.</summary>
public sealed class VehicleHitEffects(IVFXManager vfxManager, ISoundManager soundManager, Clock clock)
{
    /// <summary>Speed from which a crash is heard, in metres a second.</summary>
    private const float MinSpeedForLightCrashSound = 3, MinSpeedForHardCrashSound = 10;

    /// <summary>Volume of the softest bump and hard crash, and the speed in metres a second at which one is loudest.</summary>
    private const float SoftestBump = 0.6f, SoftestCrash = 0.35f, LoudestCrashSpeed = 22;

    /// <summary>Speeds in metres a second from which glass and trim fly off, and at which that is loudest, and its least volume.</summary>
    private const float MinSpeedForBits = 8, LoudestBitsSpeed = 25, SoftestBits = 0.25f;

    /// <summary>Seconds for which scraping along one thing counts as one crash.</summary>
    private const float CrashCooldown = 1;

    /// <summary>The same for a delicate vehicle, to which every knock is dear.</summary>
    private const float MinSpeedForKnock = 2, KnockCooldown = 0.3f;

    /// <summary>Speeds in metres a second at which scraping along something begins to be heard and is loudest, and seconds in which it comes and goes.</summary>
    private const float QuietScrape = 2, LoudScrape = 14, ScrapeSeconds = 0.08f, ScrapeEndSeconds = 0.3f;

    /// <summary>
    /// The least of it that is heard, as a share, and the seconds for which it is held in silence. A car that slides along a wall leaves it for a moment
    /// again and again, and one sound swells and fades with that.
    /// </summary>
    private const float FaintScrape = 0.02f, ScrapeRestSeconds = 4;

    /// <summary>Speed from which it throws sparks, and seconds between them.</summary>
    private const float SparkSpeed = 4, SparkSeconds = 0.07f;

    /// <summary>Metres before and behind the point of a hit within which the armour is searched for.</summary>
    private const float Reach = 1;

    private readonly SimpleDirectedVFXParameters sparks = new(VisualEffectType.HitSparks), directedSparks = new(VisualEffectType.DirectedSparks),
        knockSparks = new(VisualEffectType.VehicleKnock), glance = new(VisualEffectType.VehicleGlance), bits = new(VisualEffectType.VehicleCrash),
        splinters = new(VisualEffectType.WoodExplosion);
    private readonly List<(int Id, double Time)> crashes = [];
    private int scrapeSoundID = -1;
    private float scraping;
    private double nextSparks, lastScrape;

    /// <summary>Shows a shot or a blow.</summary>
    /// <returns>Whether it leaves a mark: nothing does on armour that stops it.</returns>
    public bool ShowHit(VehicleContainer vehicle, in HitParams hit)
    {
        bool isStopped = vehicle.Stops(hit.DamageType);
        if (hit.DamageType is DamageType.Blunt or DamageType.Slice)
            soundManager.Play(isStopped ? NPCHitEffects.SoundOf(HittableType.Mechanism, hit.DamageType) : VehicleSounds.LightCrash, hit.HitPos, 0);
        if (hit.DamageType != DamageType.Bullet) return !isStopped;
        if (isStopped)
        {
            glance.Set(hit.HitPos, FindWayOn(vehicle, hit));
            soundManager.Play("Hit/Ricochet", hit.HitPos, 0);
        }
        else sparks.Set(hit.HitPos, -hit.HitDir);
        vfxManager.EmitEffect(isStopped ? glance : sparks);
        return !isStopped;
    }

    /// <param name="breaking">Speed in metres a second with which it strikes panes; 0 where there are none.</param>
    /// <param name="isHeavy">Whether one of both presses the other flat.</param>
    /// <param name="isWooden">Whether it is a boat, whose planks splinter where a car throws sparks.</param>
    /// <param name="isDelicate">Whether already a knock harms it.</param>
    public void ShowCrash(int otherID, in Contact collision, float breaking, bool isHeavy = false, bool isWooden = false, bool isDelicate = false)
    {
        float speed = Vector3.Dot(collision.RelativeVelocity, collision.Normal);
        if (speed < (isDelicate ? MinSpeedForKnock : MinSpeedForLightCrashSound)) return;
        while (crashes.Count > 0 && clock.Now - crashes[0].Time >= (isDelicate ? KnockCooldown : CrashCooldown)) crashes.RemoveAt(0);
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
        var shower = isDelicate ? knockSparks : directedSparks;
        shower.Set(collision.Point, collision.RelativeVelocity.Along(collision.Normal).Unit() + collision.RelativeVelocity);
        vfxManager.EmitEffect(shower);
        int sound = soundManager.Play(isHard ? VehicleSounds.HardCrash : VehicleSounds.LightCrash, collision.Point, 0);
        soundManager.Soften(sound, isHeavy ? 1
            : isHard ? float.Lerp(SoftestCrash, 1, Numbers.InverseLerp(MinSpeedForHardCrashSound, LoudestCrashSpeed, speed))
            : float.Lerp(SoftestBump, 1, Numbers.InverseLerp(MinSpeedForLightCrashSound, MinSpeedForHardCrashSound, speed)));
        if (isDelicate || breaking < MinSpeedForBits) return;
        bits.Set(collision.Point, collision.Normal);
        vfxManager.EmitEffect(bits);
        sound = soundManager.Play(VehicleSounds.BrokenGlass, collision.Point, 0);
        soundManager.Soften(sound, float.Lerp(SoftestBits, 1, Numbers.InverseLerp(MinSpeedForBits, LoudestBitsSpeed, breaking)));
    }

    /// <summary>Shows for one step how a vehicle slides along a wall or another car.</summary>
    /// <param name="scrape">None where it touches nothing.</param>
    public void ShowScrape(Transform vehicle, VehicleTouch? scrape)
    {
        float speed = scrape?.Slide.Length() ?? 0;
        float wanted = Numbers.InverseLerp(QuietScrape, LoudScrape, speed);
        scraping += (wanted - scraping) * Numbers.Approach(wanted > scraping ? ScrapeSeconds : ScrapeEndSeconds, Clock.Step);
        if (scraping > FaintScrape)
        {
            lastScrape = clock.Now;
            if (!soundManager.IsPlaying(scrapeSoundID)) scrapeSoundID = soundManager.Play(VehicleSounds.Scrape, vehicle, 0);
        }
        else if (clock.Now - lastScrape > ScrapeRestSeconds)
        {
            StopScrape();
            return;
        }
        soundManager.SetParams(scrapeSoundID, MathF.Sqrt(Math.Max(0, scraping - FaintScrape)), 0.85f + 0.3f * scraping);
        if (scrape is not var (place, slide, _, _) || speed < SparkSpeed || clock.Now < nextSparks) return;
        nextSparks = clock.Now + SparkSeconds;
        directedSparks.Set(place, slide.Unit() + slide);
        vfxManager.EmitEffect(directedSparks);
    }

    public void StopScrape()
    {
        if (scrapeSoundID >= 0) soundManager.Stop(scrapeSoundID);
        (scrapeSoundID, scraping) = (-1, 0);
    }

    /// <summary>Where a bullet flies on that springs off.</summary>
    private static Vector3 FindWayOn(VehicleContainer vehicle, in HitParams hit)
    {
        var (way, world) = (hit.HitDir.Unit(), vehicle.Presenter.World);
        var armour = world.Physics.Ray(hit.HitPos - way * Reach, way, 2 * Reach, world.Layers.Mask(MissionLayers.Vehicle));
        return armour.Body == vehicle.Body ? Vector3.Reflect(way, armour.Normal) : -way;
    }
}
