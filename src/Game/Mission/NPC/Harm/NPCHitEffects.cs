using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC.Harm;

/// <summary>The hit effect for bodies of one material.</summary>
public readonly record struct HitVisualEffect(HittableType HittableType, string VisualEffect);

/// <summary>Plays effects, sounds and voices of people who are hit.</summary>
[Singleton]
internal sealed class NPCHitEffects : Component, IBean
{
    private const float MinDamageForHitSound = 1;
    private const string Blood = "Hit/Blood", Cut = "Hit/Cut", Thud = "Hit/BodyToBody";

    /// <summary>The longest that a mouth moves for one call.</summary>
    private const float LongestCall = 2;

    private const float TrunkRadius = 0.25f;

    private static readonly HitVisualEffect[] HitVisualEffects
        = [new(HittableType.Blood, Blood), new(HittableType.Mechanism, "Hit/Sparks"), new(HittableType.Stone, VisualEffectType.HitStone)];

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private StreetVoices voices = null!;

    private readonly SimpleDirectedVFXParameters hitVFXParams = new();
    private readonly SimplePointVFXParameters lastBlow = new(VisualEffectType.HeadShotEffect);

    /// <summary>Person who was last hit by bullets, with the time and the number at once.</summary>
    private (int Person, double Time, int Bullets) volley;

    public void EmitHitParticle(NPCContainer npc, in HitParams hit)
    {
        bool isStopped = Numbers.Approximately(hit.Damage, 0);
        string wound = EffectOf(npc.Info.HittableType, hit.DamageType);
        var (effect, sound) = hit.DamageType switch
        {
            DamageType.Blunt or DamageType.Slice => (wound, SoundOf(npc.Info.HittableType, hit.DamageType)),
            DamageType.Kick => (null, "Hit/Melee/Kick"),
            DamageType.Collision => (wound, hit.Damage > MinDamageForHitSound ? Thud : null),
            DamageType.Bullet when isStopped || npc.WearsPlates => (EffectOf(HittableType.Mechanism, hit.DamageType), "Hit/Bullet/Metal"),
            DamageType.Bullet => (wound, npc.Info.HittableType == HittableType.Blood ? SoundOfBullet(npc) : SoundOf(npc.Info.HittableType, hit.DamageType)),
            DamageType.Energy => ("Hit/Energy", "Hit/Laser/Body"),
            DamageType.Dance => ("Hit/Dance", null),
            _ => (null, null),
        };
        Show(effect, sound, hit.HitPos, -hit.HitDir);
    }

    /// <summary>Sound of a bullet that hits him. The pellets of a shotgun arrive together and are heard as one.</summary>
    private string? SoundOfBullet(NPCContainer npc)
    {
        volley = (npc.Id, Clock.Now, volley.Person == npc.Id && volley.Time == Clock.Now ? volley.Bullets + 1 : 1);
        return volley.Bullets switch { 1 => "Hit/Bullet/Body", 2 => "Hit/Shotgun/Body", _ => null };
    }

    public void EmitMeleeHitParticle(NPCContainer npc, in HitParams hit)
    {
        bool isStopped = hit.Damage <= 0;
        if (isStopped && !npc.Controller.Arms.IsBehindShield) return;
        var material = isStopped ? HittableType.Mechanism : npc.Info.HittableType;
        var back = -npc.Presenter.GetModel().Transform.Forward;
        switch (hit.DamageType)
        {
            case DamageType.Collision: Show(null, Thud, npc.GetInstancePosition(), back); break;
            case DamageType.Blunt or DamageType.Slice:
                Show(EffectOf(material, hit.DamageType), SoundOf(material, hit.DamageType), hit.HitPos, back);
                break;
        }
    }

    /// <summary>Shows and plays a blow that springs back from a guard: sparks and a knock, and no wound.</summary>
    public void EmitImpactOnGuard(Vector3 point, Vector3 back) => Show("Hit/Guard", "Hit/Guard", point, back);

    /// <summary>Shows and plays the impact of something heavy. Returns the sound's id.</summary>
    public int EmitImpact(NPCContainer npc, Vector3 point)
    {
        Show(Blood, null, point, -npc.Presenter.GetModel().Transform.Forward);
        return soundManager.Play(Thud, point, 0);
    }

    /// <summary>Replaces his body by an effect.</summary>
    public void Dissolve(NPCContainer npc, NPCSpecialRagdoll special)
    {
        Show(special.VisualEffect, special.DamageType == DamageType.Ice ? "Hit/GlassBreak" : null, npc.GetInstancePosition(), Vector3.UnitY);
        npc.Presenter.GetModel().IsActive = false;
    }

    /// <summary>Plays a call in somebody's own voice and moves his mouth. Returns the sound's id.</summary>
    public int Say(NPCContainer npc, string voice)
    {
        int sound = voices.Play(PersonVoice.Of(npc.Info, npc.Status.VisualConfig), voice, npc.Presenter.GetBoneTransform(HumanBone.Head));
        if (sound > 0) npc.Presenter.ModelHelperInstance.Pose.Talk(MathF.Min(soundManager.GetTimeToEnd(sound), LongestCall));
        return sound;
    }

    /// <summary>Name of the effect that a wound of such a body shows: a blade's is a cut.</summary>
    public static string EffectOf(HittableType type, DamageType damage)
    {
        string effect = Blood;
        foreach (var entry in HitVisualEffects)
            if (entry.HittableType == type) effect = entry.VisualEffect;
        return effect == Blood && damage == DamageType.Slice ? Cut : effect;
    }

    /// <summary>Name of the sound of a blow, a cut or a bullet that meets such a body.</summary>
    public static string SoundOf(HittableType type, DamageType damage) => (type, damage) switch
    {
        (HittableType.Stone, DamageType.Bullet) => SoundType.BulletOnStone,
        (HittableType.Stone, _) => SoundType.MeleeOnStone,
        (HittableType.Mechanism, DamageType.Bullet) => "Hit/Bullet/Metal",
        (HittableType.Mechanism, DamageType.Slice) => "Hit/Melee/MetalvsBlade",
        (HittableType.Mechanism, _) => "Hit/Melee/Metal",
        (_, DamageType.Bullet) => SoundType.BulletOnBody,
        (_, DamageType.Slice) => "Hit/Melee/BodyWeaponSlice",
        _ => SoundType.MeleeOnBody,
    };

    /// <summary>A star where the hero's blow has felled or staggered somebody.</summary>
    public void ShowLastBlow(Vector3 place)
    {
        lastBlow.Set(place);
        vfxManager.EmitEffect(lastBlow);
    }

    /// <summary>The same on the trunk of somebody who leans away from the blow, or it would burst in the air before him.</summary>
    public void ShowLastBlow(NPCContainer npc, Vector3 place)
    {
        var hips = npc.Presenter.GetBoneTransform(HumanBone.Hips).Position;
        var trunk = npc.Presenter.GetBoneTransform(HumanBone.Head).Position - hips;
        var middle = hips + trunk * Math.Clamp(Vector3.Dot(place - hips, trunk) / trunk.LengthSquared(), 0, 1);
        ShowLastBlow(middle + (place - middle).ClampLength(TrunkRadius));
    }

    public void Show(string? effect, string? sound, Vector3 position, Vector3 direction)
    {
        if (sound != null) soundManager.Play(sound, position, 0);
        if (effect == null) return;
        hitVFXParams.Set(effect);
        hitVFXParams.Set(position, direction.Unit());
        vfxManager.EmitEffect(hitVFXParams);
    }
}
