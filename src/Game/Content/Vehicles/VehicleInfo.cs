using System.Numerics;
using Halyard.Game.Common.Values;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A model of vehicle. What all of one kind share is in its <see cref="Kind"/>.</summary>
[Database("vehicles", "Vehicle", Order = 7)]
public class VehicleInfo : ShopItemInfo
{
    public VehiclePrototype Prototype { get; init; }

    public VehicleKind Kind => VehicleKind.Of(Prototype);

    public Kindred Kindred { get; init; } = Kindred.None;

    // Body.

    /// <summary>Path of its model below content/models.</summary>
    public string Model { get; init; } = "";

    /// <summary>The model of the burnt-out wreck.</summary>
    public string DestroyedModel { get; init; } = "";

    /// <summary>Possible paints, one of which is picked at random. Empty keeps the colours of the model.</summary>
    public Key<VehicleColorsInfo>[] VehicleColors { get; init; } = [];

    /// <summary>Width, height and length.</summary>
    [MinMaxRange(0.01f, 100)]
    public Vector3 VehicleDimensions { get; init; } = Vector3.One;

    /// <summary>Free space that is needed to spawn it; by default its own size.</summary>
    public Vector3 VehicleSpawnDimensions { get => field == Vector3.Zero ? VehicleDimensions : field; init; }

    /// <summary>Kilograms.</summary>
    public float Mass { get; init; }

    public bool IsCanParking { get; init; } = true;

    // Driving.

    /// <summary>Name of its entry in the <see cref="HandlingFile"/>.</summary>
    public string Handling { get; init; } = "";

    public virtual string HandlingFile => Kind.Handling;

    /// <summary>Speed limit for a driver without skill, in kilometres an hour.</summary>
    public float MinSpeedLimit { get; init; }

    /// <summary>The same for a skill of 1.</summary>
    public float MaxSpeedLimit { get; init; }

    public bool IsAbleToJump { get; init; }

    /// <summary>Upward speed of a jump for each metre a second of its speed.</summary>
    public float JumpForce { get; init; }

    public RadioType TypeOfRadioDevice { get; init; } = RadioType.Radio;
    public string CameraBehaviour { get; init; } = "ThirdPersonCarCameraBehaviour";

    /// <summary>Added to the camera's own offset: y raises it, z moves it back.</summary>
    public Vector3 CameraOffset { get; init; }

    /// <summary>Degrees by which the camera looks down on it more than on others, from where it has just settled.</summary>
    public float CameraTilt { get; init; }

    /// <summary>Range of the camera's pitch in degrees; negative looks up.</summary>
    public RangedFloat CameraPitch { get; init; } = new(-40, 60);

    // Those who sit in it.

    public bool PlayerCantUseVehicle { get; init; }

    /// <summary>Range of the up vector's Y in which the hero can get in: 1 on its wheels, -1 on its roof.</summary>
    public RangedFloat InteractDotRange { get; init; } = new(-1, 1);

    public bool CanTeleportInCar { get; init; }

    /// <summary>Whether the hero gets in at once, without a walk to its door.</summary>
    public bool TeleportInVehicle => CanTeleportInCar || Kind.IsBoardedAtOnce;

    /// <summary>State machine with which the hero gets in, sits and gets out.</summary>
    public string InVehiclePlayerAnimator { get; init; } = "people/driving";

    /// <summary>State machine of other people in it; by default that of the hero.</summary>
    public string DefaultInVehicleNPCAnimator { get; init; } = "";

    public CustomInVehicleNPCAnimator[] CustomInVehicleNPCAnimators { get; init; } = [];
    public bool HidePlayerHat { get; init; } = true;
    public bool HidePlayerBackpack { get; init; } = true;
    public bool HidePlayerSkateboard { get; init; } = true;
    public bool HidePlayerCloak { get; init; } = true;
    public bool HidePlayerModelInVehicle { get; init; }

    /// <summary>Seconds for which a dead driver stays in his seat; 0 is forever.</summary>
    public float RagdollDelayAfterDeathInVehicle { get; init; } = 1.3f;

    /// <summary>Impulse in newton seconds that throws the riders off; 0 is never.</summary>
    public float DropRagdollImpulseThreshold { get; init; }

    /// <summary>Impulse against the rider himself that throws him off.</summary>
    public float DropRagdollWithTagImpulseThreshold { get; init; }

    /// <summary>Whether dead riders fall off, and take the living along.</summary>
    public bool DropRagdollNPCIfDie { get; init; }

    public bool InvulnerableNPC { get; init; }

    // Damage.

    [MinMaxRange(1, 100_000)]
    public float DefaultHealth { get; init; }
    public bool Invulnerable { get; init; }
    public Key<Resists> VehicleResist { get; init; }
    public Key<VehicleDamageEffectParameters> DamageEffectParameters { get; init; }

    /// <summary>Whether shots through the seat hit the hero only with a probability, not always.</summary>
    public bool DamagePlayerByProbability { get; init; }

    /// <summary>Probability that the vehicle takes such a shot in his place.</summary>
    [MinMaxRange(0, 1)]
    public float DamageProbability { get; init; } = 0.5f;

    public float ExplosionForceMultiplier { get; init; } = 1;

    /// <summary>Whether its end is a blast, which nobody in it survives. A bicycle only breaks.</summary>
    public bool BlowsUp { get; init; } = true;

    public string[] IgnoreStatusEffectTypes { get; init; } = [];
    public bool IgnoreAerostat { get; init; }

    /// <summary>Rounds of its beacons in a second.</summary>
    public float BeaconFrequency { get; init; } = 1.4f;

    /// <summary>Factor of the damage to vehicles that it runs into. Above 1 it is so heavy that it rolls over them and leaves them flat.</summary>
    public float CrushingDamage { get; init; } = 1;

    // Guns.

    public Key<WeaponInfo> MainGunWeaponName { get; init; }
    public Key<WeaponInfo> SecondGunWeaponName { get; init; }
    public bool MainGunAvailable => !MainGunWeaponName.IsNone;
    public bool SecondGunAvailable => !SecondGunWeaponName.IsNone;

    /// <summary>Whether shots fly toward what the player aims at, or else straight out of the barrel.</summary>
    public bool MainGunAimed { get; init; } = true;

    public bool SecondGunAimed { get; init; } = true;

    /// <summary>Whether its turret turns with inertia, or else at a constant rate.</summary>
    public bool HasHeavyTower { get; init; }

    // Loot.

    public bool IsAvailableForCraftAbility { get; init; } = true;
    [SelectiveString("CraftDropPresets")]
    public string DropPreset { get; init; } = "";
    public string EndLootEffect { get; init; } = "Loot/EndLootObjectEffect";

    /// <summary>Behaviour of its driver once he thinks for himself.</summary>
    public CarBehaviourType PreferredBehaviourType { get; init; } = CarBehaviourType.None;
    public Key<CarSound> CarSound { get; init; }

    /// <summary>Engine loop of a vehicle without a <see cref="CarSound"/>: a rotor or an outboard.</summary>
    [SelectiveString("SoundTypes")]
    public string EngineSound { get; init; } = "None";

    /// <summary>Loops that join <see cref="EngineSound"/> as the engine works harder. Their curves run over its pitch, which is 1 at cruising speed.</summary>
    public CarSound.Data[] EngineLayers { get; init; } = [];

    /// <summary>Loops of the air or water that rushes past. Their curves run over metres a second.</summary>
    public CarSound.Data[] SpeedLayers { get; init; } = [];

    public bool IgnoreStatusEffect(string effectType) => IgnoreStatusEffectTypes.Contains(effectType);

    public string GetInCarNPCAnimator(string npcName)
    {
        foreach (var custom in CustomInVehicleNPCAnimators)
            if (custom.NPCName == npcName) return custom.CustomAnimatorController;
        return DefaultInVehicleNPCAnimator != "" ? DefaultInVehicleNPCAnimator : InVehiclePlayerAnimator;
    }

    /// <summary>The state machines of everybody who may sit in it.</summary>
    public IEnumerable<string> GetAnimators()
    {
        string[] usual = [InVehiclePlayerAnimator, DefaultInVehicleNPCAnimator];
        return usual.Concat(CustomInVehicleNPCAnimators.Select(custom => custom.CustomAnimatorController)).Where(name => name != "");
    }

    /// <summary>Speed limit in kilometres an hour for a driver of some skill.</summary>
    public float SpeedLimitAt(float skill) => MinSpeedLimit + skill * (MaxSpeedLimit - MinSpeedLimit);

    public override ShopItemType GetShopItemType() => ShopItemType.Vehicle;

    public override string GetPreviewModel() => ShopModel != "" ? ShopModel : Model;

    public override IEnumerable<string> GetModels() => [ShopModel, Model, DestroyedModel];
}

public readonly record struct CustomInVehicleNPCAnimator(string NPCName, string CustomAnimatorController);
