using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Sounds;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// A vehicle in the scene: its state, its presenter and its smoke. The vehicle's holder creates it, and ends it with <see cref="PutAway"/>.
/// </summary>
public class VehicleContainer : IInstancedID
{
    /// <summary>Seconds in which frost puts smoke and fire out.</summary>
    private const float FadeOutDamageTime = 3;

    /// <summary>Share of its health below which smoke begins as if it had been rising for so many seconds.</summary>
    private const float DamageRate = 0.8f, DefaultEffectTimeShift = 2;

    /// <summary>Share of health whose smoke rises from a vehicle that has been crushed.</summary>
    private const float CrushedLook = 0.5f;

    /// <summary>Share of frost from which its siren is silent.</summary>
    private const float FrozenStiff = 0.2f;

    /// <summary>Share of its full health that a burning engine costs it each second, and the seconds from one loss to the next.</summary>
    private const float BurntPerSecond = 0.011f, BurnSeconds = 0.5f;

    /// <summary>Resistance from which a hit does next to nothing.</summary>
    private const float HardArmour = 0.85f;

    /// <summary>Speeds in metres a second from which it splashes into water, and from which it throws up a great column.</summary>
    private const float LeastPlunge = 1.5f, HeavyPlunge = 6;

    /// <summary>Share of the volume that a rotor or an outboard gains in a second, while the loops that somebody else has left behind die away.</summary>
    private const float EngineRise = 0.5f;

    /// <summary>Metres between the middles of two vehicles that leave no room to turn out, and those beside the way of the one that stands behind.</summary>
    private const float Close = 9, BesideWay = 2;

    /// <summary>Metres below the surface from which on its engine has not just come through it.</summary>
    private const float Below = 1.5f;

    /// <summary>Pitch of the lowest and highest horn of a model, and how many there are.</summary>
    private const float LowestHorn = 0.9f, HighestHorn = 1.12f;
    private const int Horns = 11;

    private readonly ParentedVFXParameters damageVFXParameters = new();
    private readonly VehicleDamageEffectParameters? damageEffects;
    private readonly Resists? resists;
    private float burnt;

    /// <summary>The loop of an engine that has no controller; -1 is none.</summary>
    private int engineSound = -1;

    private float engineVolume;

    /// <summary>Loops of a rotor or an outboard, once it turns.</summary>
    private SoundLayers? engineLayers, speedLayers;

    /// <summary>The foam round a car that has driven into water.</summary>
    private Wake? wake;

    /// <param name="presenter">One of the templates of its <see cref="IVehicleFamily"/>.</param>
    public VehicleContainer(VehicleDepot depot, VehicleStatus status, Template presenter, bool isWreck = false)
    {
        (Depot, Status) = (depot, status);
        resists = Info.VehicleResist.IsNone ? null : depot.Database.GetInfo(Info.VehicleResist);
        damageEffects = Info.DamageEffectParameters.IsNone ? null : depot.Database.GetInfo(Info.DamageEffectParameters);
        Presenter = depot.Lend(this, presenter, isWreck);
        (status as CarStatus)?.CarSoundController?.SetTarget(Transform);
        if (status.NPCs.IsAnyExist()) Crew = new(depot.Context, this);
        ProcessDamageEffect();
    }

    public VehicleStatus Status { get; }
    public VehiclePresenter Presenter { get; }
    public VehicleInfo Info => Status.Info;
    public int ID => Status.VehicleID;
    public Transform Transform => Presenter.Transform;
    public Body Body => Presenter.Body;
    public VehicleModelHelper Model => Presenter.Model;
    public VehicleSit DriverSeat => Presenter.Seats[0];

    /// <summary>People who came in it, or null where it came without any.</summary>
    public VehicleCrew? Crew { get; }

    /// <summary>The name of what rises from the engine.</summary>
    public string DamageEffect => damageVFXParameters.Type;

    /// <summary>Whether it has windows that can break. The screen of a motorbike bends.</summary>
    public bool HasPanes => !Info.Kind.IsRidden && Array.Exists(Model.Renderer.Model?.Materials ?? [], static material => material.Surface == Surface.Glass);

    /// <summary>Whether its siren wails all the time, as long as somebody drives it.</summary>
    public bool HasSirenOn => IsDriven && HasBeaconOn;

    /// <summary>Whether its crew has left it with the lights on, and a siren that only wails now and then.</summary>
    public bool IsLeftOnCall => !IsDriven && HasBeaconOn;

    /// <summary>Whether a crew of its own drives it with the siren on.</summary>
    public bool IsOnCall => HasSirenOn && Status.HasDriver;

    /// <summary>Whether its engine burns: it will not take much more.</summary>
    public bool IsAblaze => damageEffects is { EffectType: [.., var worst] } && DamageEffect == worst;

    /// <summary>Whether its engine is under water, where it neither runs nor burns.</summary>
    public bool HasDrowned => Model.VehicleParent is { VehicleEnv: VehicleEnvironment.Water } && !Info.Kind.IsAtHomeUnderWater;

    /// <summary>Health that it has lost to others than the hero.</summary>
    public float Mishaps { get; set; }

    public VehicleDepot Depot { get; }

    private bool HasBeaconOn => Model.BeaconLights is { IsOn: true } && Status.FreezeAmount < FrozenStiff;

    /// <summary>Whether somebody is at the wheel, be it the hero.</summary>
    protected virtual bool IsDriven => true;

    /// <summary>How often its driver has hooted here.</summary>
    public int Honks { get; private set; }

    /// <summary>Lets its driver hoot. No two horns of a model are alike, and each stays the same whoever holds the car.</summary>
    public void Hoot()
    {
        if (Info is not CarInfo { KlaxonSound: not "None" and var horn }) return;
        Honks++;
        Crew?.Hoot();
        Depot.Sounds.SetPitch(Depot.Sounds.Play(horn, Transform.Position, 0), Numbers.Lerp(LowestHorn, HighestHorn, ID % Horns / (Horns - 1f)));
    }

    public int GetInstanceID() => ID;

    public Vector3 GetInstancePosition() => Transform.Position;

    /// <summary>Whether it is so close before another vehicle, or behind it, that this can't get on that way.</summary>
    public bool IsInWayOf(Transform vehicle, bool backwards = false)
    {
        var place = vehicle.ToLocal(Transform.Position);
        return (backwards ? -place.Z : place.Z) is > 1 and < Close && MathF.Abs(place.X) < BesideWay;
    }

    /// <summary>Whether its armour stops nearly all of such a hit. No bullet gets into a tank, though many shake what is bolted to it.</summary>
    public bool Stops(DamageType type)
        => resists?.GetResistValue(type) >= HardArmour || (type == DamageType.Bullet && Info.Prototype == VehiclePrototype.Tank);

    public float CalculateDamageByResistance(DamageType type, float damage) => resists?.CalculateDamageByResistance(type, damage) ?? damage;

    /// <summary>Lets the fire of its engine go on by one physics step, and answers the health that it costs right now.</summary>
    public float Burn()
    {
        if (!IsAblaze || !Info.BlowsUp || Info.Invulnerable || !Status.IsAlive || (burnt += Depot.Clock.Delta) < BurnSeconds) return 0;
        burnt = 0;
        return Status.MaxHealth * BurntPerSecond * BurnSeconds;
    }

    /// <summary>Harms it. It may leave less than nothing; what follows from that is the holder's business.</summary>
    /// <param name="crusherID">The vehicle whose weight does it.</param>
    public void Damage(float damage, int? crusherID = null)
    {
        Status.CrusherID = crusherID;
        if (!Info.Invulnerable) SetHealth(Status.CurrentHealth - damage);
    }

    public void SetHealth(float health)
    {
        bool isRepaired = health > Status.CurrentHealth && health >= Status.MaxHealth;
        if (health < Status.CurrentHealth && !HasDrowned) Status.IsQuenched = false;
        Status.CurrentHealth = MathF.Min(health, Status.MaxHealth);
        if (isRepaired && Status.Dents != null)
        {
            Status.Dents = null;
            Presenter.Dents.Show(Status);
        }
        ProcessDamageEffect();
    }

    /// <summary>Shows the smoke or fire that fits its health.</summary>
    public void ProcessDamageEffect()
    {
        if (damageEffects == null) return;
        float health = Status.CurrentHealth / Status.MaxHealth;
        float quenched = Status.FreezeAmount > 0 ? (float)(Depot.Clock.Now - Status.LastFreezeChange) / FadeOutDamageTime : 0;
        // What lies flat only smokes: a fire would hide it from whoever has rolled over it.
        if (Status is { IsCrushed: true, IsAlive: false }) health = CrushedLook;
        string effect = Status.IsQuenched ? VisualEffectType.None : damageEffects.GetEffectForHP(Numbers.Lerp(health, 1, quenched));
        if (effect == DamageEffect) return;
        float shift = DamageEffect == VisualEffectType.None ? 0 : damageVFXParameters.TimeShift;
        StopDamageEffect();
        if (effect == VisualEffectType.None) return;
        damageVFXParameters.Set(effect, Model.DamageParticlePoint);
        damageVFXParameters.TimeShift = shift <= 0 && health < DamageRate ? DefaultEffectTimeShift : shift;
        Depot.Effects.PlayEffect(damageVFXParameters, damageVFXParameters.TimeShift);
    }

    public void UpdateStatusEffect(StatusEffectStuff stuff) => Depot.StatusEffects.Update(stuff, this);

    public void RemoveStatusEffect(StatusEffectStuff stuff) => Depot.StatusEffects.Remove(stuff, this);

    /// <summary>Applies water at the engine, which ends beacon and siren and silences it. Returns whether there is any.</summary>
    public bool ProcessWater(IWaterManager waterManager)
    {
        var motor = Model.VehicleParent;
        // An engine that has drowned does not start again because the nose comes up once more.
        bool isWet = waterManager.IsInWater(Model.DamageParticlePoint.Position, out float surface)
            || (motor is CarVehicleParent { Flotation.IsAfloat: true } && waterManager.IsInWater(Transform.Position, out surface));
        // A boat that comes down from a wave ships water, but does not drown by that.
        isWet &= motor is not ShipVehicleParent { BoatState: not BoatState.Immersed };
        bool wasWet = motor?.VehicleEnv == VehicleEnvironment.Water;
        motor?.VehicleEnv = isWet ? VehicleEnvironment.Water : VehicleEnvironment.None;
        motor?.WaterLevel = isWet ? surface : null;
        if (Info.Kind.IsAtHomeUnderWater) return false;
        if (isWet && !wasWet) Plunge(surface);
        if (isWet && !Status.IsQuenched)
        {
            Status.IsQuenched = true;
            ProcessDamageEffect();
        }
        Plough(isWet ? surface : null, waterManager);
        (Status as CarStatus)?.CarSoundController?.EngineInWater = isWet;
        if (isWet && Model.BeaconLights is { IsOn: true }) SwitchBeacon(false);
        return isWet;
    }

    /// <summary>Runs the engine and puts the lights on, for as long as somebody drives. One that is heard already goes on without its starter.</summary>
    /// <param name="isHeros">Whether the hero drives, who hears it from its seat and has the full beam.</param>
    public void StartEngine(bool isHeros)
    {
        Presenter.SwitchLights(true);
        Model.Lights?.IsFull = isHeros;
        if (Status is not CarStatus car || Info.CarSound.IsNone) return;
        car.CarSoundController ??= new(Transform, Depot.Sounds, isHeros, Depot.Database.GetInfo(Info.CarSound));
        car.CarSoundController.SetPlayerMod(isHeros, fast: !isHeros);
        car.CarSoundController.EngineStartup(fast: !isHeros);
    }

    /// <summary>Advances by one frame with the loops of a rotor or an outboard, as long as that turns.</summary>
    public void ProcessEngineSound()
    {
        if (Info.EngineSound == "None") return;
        if (Model.VehicleParent is not { VehicleEnv: VehicleEnvironment.None, EnginePitch: > 0 and var pitch } engine)
        {
            StopEngineSound();
            return;
        }
        engineVolume = Numbers.Toward(engineVolume, 1, EngineRise * Depot.Clock.Delta);
        if (!Depot.Sounds.IsPlaying(engineSound)) engineSound = Depot.Sounds.Play(Info.EngineSound, Transform, 0);
        Depot.Sounds.SetParams(engineSound, engineVolume * MathF.Min(1, pitch), pitch);
        (engineLayers ??= new(Depot.Sounds, Info.EngineLayers)).Play(Transform, pitch, engineVolume);
        (speedLayers ??= new(Depot.Sounds, Info.SpeedLayers)).Play(Transform, engine.VelocityMagnitude, engineVolume);
    }

    /// <summary>Plays a sound that goes along until it is stopped, as a siren does.</summary>
    public void PlayProcessSound(string sound)
    {
        StopProcessSound();
        Status.SpecificProcessSoundID = Depot.Sounds.Play(sound, Transform, 0);
    }

    public void StopProcessSound()
    {
        Depot.Sounds.Stop(Status.SpecificProcessSoundID);
        Status.SpecificProcessSoundID = -1;
    }

    public void SwitchBeacon(bool isOn)
    {
        if (Status is not CarStatus car || Model.BeaconLights == null) return;
        car.BeaconLightEnable = isOn;
        Presenter.SetEnableBeaconLight(isOn);
    }

    /// <summary>Takes it out of the scene. The state that is left belongs to the caller.</summary>
    public virtual VehicleStatus PutAway()
    {
        Crew?.PutAway();
        Status.SaveData(Presenter);
        StopDamageEffect();
        StopProcessSound();
        StopEngineSound();
        wake?.Remove();
        (Status as CarStatus)?.CarSoundController?.SetTarget(null);
        Depot.TakeBack(this);
        return Status;
    }

    /// <summary>Shows and sounds how it strikes the water, unless it lies there already and has only changed hands.</summary>
    private void Plunge(float surface)
    {
        var place = Model.DamageParticlePoint.Position;
        if (Model.VehicleParent is { Flooded: > 0 } || place.Y < surface - Below || Body.Velocity.Length() is not (> LeastPlunge and var speed)) return;
        new Splash(Depot.Effects, Depot.Sounds).Show(place, surface, isHeavy: speed > HeavyPlunge);
        if (Status is CarStatus { CarSoundController: not null }) Depot.Sounds.Play(VehicleSounds.Drowned, place, 0);
    }

    /// <summary>Throws up spray on both sides while it still has way and its roof looks out.</summary>
    private void Plough(float? surface, IWaterManager waterManager)
    {
        if (surface > Transform.Position.Y + Info.VehicleDimensions.Y) surface = null;
        if (surface != null && Model.VehicleParent is CarVehicleParent { Flotation: not null }) wake ??= new(waterManager, Presenter.Object, Info.VehicleDimensions);
        wake?.Show(surface, Body.Velocity, Vector3.Dot(Body.Velocity, Transform.Forward));
    }

    private void StopEngineSound()
    {
        SoundLayers.FadeOut(Depot.Sounds, ref engineSound);
        engineLayers?.Stop();
        speedLayers?.Stop();
    }

    internal void StopDamageEffect()
    {
        if (DamageEffect != VisualEffectType.None) Depot.Effects.StopEffect(damageVFXParameters);
        damageVFXParameters.Set(VisualEffectType.None);
    }
}
