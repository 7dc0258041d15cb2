using System.Numerics;
using Halyard.City.Look.Houses;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>Effects, marks and sounds of shots that hit scenery, whoever fired them.</summary>
internal sealed class SurfaceHits : Component, IBean
{
    /// <summary>How often a bullet is heard to glance off what is hard.</summary>
    private const float RicochetChance = 0.2f;

    /// <summary>
    /// Metres from the camera from which on a bullet's sparks and chips can't be seen, and those for a vehicle's gun, which is aimed past the vehicle.
    /// </summary>
    private const float Far = 70, FarFromVehicle = 40;

    private readonly SimpleDirectedVFXParameters effect = new(), farEffect = new("Hit/Far");

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ShotMarks shotMarks = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    public void Show(in ShotResult shot, DamageType damageType, bool withSound = true)
    {
        var substance = SubstanceOf(shot.RayHit);
        effect.Set(EffectOf(damageType, substance));
        effect.Set(shot.HitPosition, shot.SurfaceNormal);
        vfxManager.EmitEffect(effect);
        if (damageType == DamageType.Bullet && shot.RayHit is { Found: true, Body: null }) shotMarks.Add(shot.HitPosition, shot.SurfaceNormal, substance);
        if (withSound) soundManager.Play(SoundOf(damageType, substance), shot.HitPosition, 0);
    }

    /// <summary>Lets whoever fires from far off see where he hits, be it the ground or a car.</summary>
    public void ShowFromAfar(in ShotResult shot, IPlayerWeapon weapon)
    {
        float far = weapon.ShopCategory == ShopCategory.VehicleWeapon ? FarFromVehicle : Far;
        if (weapon.DmgType != DamageType.Bullet || Vector3.Distance(cameraManager.GetGameCameraPosition(), shot.HitPosition) < far) return;
        if (waterManager.IsInWater(shot.HitPosition)) return;
        farEffect.Set(shot.HitPosition, shot.SurfaceNormal);
        vfxManager.EmitEffect(farEffect);
    }

    /// <summary>The windows of houses are painted on stone.</summary>
    private Substance SubstanceOf(in Hit hit)
    {
        var substance = hit.Substance;
        return substance == Substance.Stone && World.Scenes.FindComponent<WindowPanes>()?.IsAt(hit.Point) == true ? Substance.Glass : substance;
    }

    private static string EffectOf(DamageType damageType, Substance substance) => damageType switch
    {
        DamageType.Energy or DamageType.EyeLaser => "Hit/Energy",
        DamageType.Fire or DamageType.Heat => "Hit/Flame",
        DamageType.Ice or DamageType.Water => "Hit/Spray",
        DamageType.Dance => VisualEffectType.DanceHit,
        _ => substance == Substance.Metal ? VisualEffectType.HitSparks : VisualEffectType.HitDust,
    };

    private string SoundOf(DamageType damageType, Substance substance)
    {
        if (damageType != DamageType.Bullet) return "None";
        if (substance is Substance.Metal or Substance.Stone && World.Random.Range(0f, 1) < RicochetChance) return "Hit/Ricochet";
        return substance switch { Substance.Metal => "Hit/Bullet/Metal", Substance.Glass => "Hit/Bullet/Glass", _ => SoundType.BulletOnStone };
    }
}
