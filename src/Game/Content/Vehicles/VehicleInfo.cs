using System.Numerics;
using Halyard.Game.Common.Values;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A model of vehicle. What all models of one kind share stands in its <see cref="Kind"/>.</summary>
[Database("vehicles", "Vehicle", Order = 7)]
public class VehicleInfo : ShopItemInfo
{
    public VehiclePrototype Prototype { get; init; }

    public VehicleKind Kind => VehicleKind.Of(Prototype);

    public Kindred Kindred { get; init; } = Kindred.None;

    // Body.

    /// <summary>What it looks like, out of content/models.</summary>
    public string Model { get; init; } = "";

    /// <summary>What is left of it when it has burnt out.</summary>
    public string DestroyedModel { get; init; } = "";

    /// <summary>One of them is picked for a new vehicle. Without any it keeps the colours of its model.</summary>
    public Key<VehicleColorsInfo>[] VehicleColors { get; init; } = [];

    /// <summary>Width, height and length.</summary>
    public Vector3 VehicleDimensions { get; init; } = Vector3.One;

    /// <summary>The room that must be free where it appears; by itself its own size.</summary>
    public Vector3 VehicleSpawnDimensions { get => field == Vector3.Zero ? VehicleDimensions : field; init; }

    /// <summary>Kilograms.</summary>
    public float Mass { get; init; }

    public bool IsCanParking { get; init; } = true;

    // Driving.

    /// <summary>An entry of the <see cref="HandlingFile"/>.</summary>
    public string Handling { get; init; } = "";

    public virtual string HandlingFile => Kind.Handling;

    /// <summary>Of a driver without skill, in kilometres an hour.</summary>
    public float MinSpeedLimit { get; init; }

    public float MaxSpeedLimit { get; init; }
    public bool IsAbleToJump { get; init; }

    /// <summary>Metres a second upwards, for each metre a second of its speed.</summary>
    public float JumpForce { get; init; }

    public RadioType TypeOfRadioDevice { get; init; } = RadioType.Radio;
    public string CameraBehaviour { get; init; } = "ThirdPersonCarCameraBehaviour";

    /// <summary>Added to the camera's own offset: y lifts it, z takes it farther back.</summary>
    public Vector3 CameraOffset { get; init; }

    /// <summary>Degrees by which the player can look down; negative is up.</summary>
    public RangedFloat CameraPitch { get; init; } = new(-40, 60);

    // Those who sit in it.

    public bool PlayerCantUseVehicle { get; init; }

    /// <summary>How upright it must stand for the hero to get in: 1 on its wheels, -1 on its roof.</summary>
    public RangedFloat InteractDotRange { get; init; } = new(-1, 1);

    public bool CanTeleportInCar { get; init; }

    /// <summary>The hero sits in it at once, without a walk to its door.</summary>
    public bool TeleportInVehicle => CanTeleportInCar || Kind.IsBoardedAtOnce;

    /// <summary>How the hero gets in, sits and gets out, out of content/animation.</summary>
    public string InVehiclePlayerAnimator { get; init; } = "people/driving";


    /// <summary>Empty: others sit as the hero does.</summary>
    public string DefaultInVehicleNPCAnimator { get; init; } = "";

    public CustomInVehicleNPCAnimator[] CustomInVehicleNPCAnimators { get; init; } = [];
    public bool HidePlayerHat { get; init; } = true;
    public bool HidePlayerBackpack { get; init; } = true;
    public bool HidePlayerSkateboard { get; init; } = true;
    public bool HidePlayerCloak { get; init; } = true;
    public bool HidePlayerModelInVehicle { get; init; }

    /// <summary>Seconds for which a dead driver stays in his seat; 0 is for good.</summary>
    public float RagdollDelayAfterDeathInVehicle { get; init; } = 1.3f;

    /// <summary>Newton seconds of a knock that throws them off; 0 is never.</summary>
    public float DropRagdollImpulseThreshold { get; init; }

    /// <summary>The same for a knock against the rider himself.</summary>
    public float DropRagdollWithTagImpulseThreshold { get; init; }

    /// <summary>The dead fall off, and take the living along.</summary>
    public bool DropRagdollNPCIfDie { get; init; }

    public bool InvulnerableNPC { get; init; }

    // Damage.

    public float DefaultHealth { get; init; }
    public bool Invulnerable { get; init; }
    public Key<Resists> VehicleResist { get; init; }
    public Key<VehicleDamageEffectParameters> DamageEffectParameters { get; init; }

    /// <summary>Without it every shot through the seat hits the hero.</summary>
    public bool DamagePlayerByProbability { get; init; }

    /// <summary>Share of the shots through the seat that the vehicle takes in his place.</summary>
    [MinMaxRange(0, 1)]
    public float DamageProbability { get; init; } = 0.5f;

    public float ExplosionForceMultiplier { get; init; } = 1;
    public string[] IgnoreStatusEffectTypes { get; init; } = [];
    public bool IgnoreAerostat { get; init; }

    // Guns.

    public Key<WeaponInfo> MainGunWeaponName { get; init; }
    public Key<WeaponInfo> SecondGunWeaponName { get; init; }
    public bool MainGunAvailable => !MainGunWeaponName.IsNone;
    public bool SecondGunAvailable => !SecondGunWeaponName.IsNone;

    /// <summary>Shots leave toward what the player aims at; else straight out of the barrel, wherever it points.</summary>
    public bool MainGunAimed { get; init; } = true;

    public bool SecondGunAimed { get; init; } = true;

    /// <summary>Its tower swings toward the aim by its own weight; else it turns at an even rate.</summary>
    public bool HasHeavyTower { get; init; }

    // Loot.

    public bool IsAvailableForCraftAbility { get; init; } = true;
    [SelectiveString("CraftDropPresets")]
    public string DropPreset { get; init; } = "";
    public string EndLootEffect { get; init; } = "Loot/EndLootObjectEffect";

    /// <summary>How its driver acts once he thinks for himself.</summary>
    public CarBehaviourType PreferredBehaviourType { get; init; } = CarBehaviourType.None;
    public Key<CarSound> CarSound { get; init; }

    /// <summary>The loop of an engine without such a set: a rotor or an outboard.</summary>
    [SelectiveString("SoundTypes")]
    public string EngineSound { get; init; } = "None";

    public bool IgnoreStatusEffect(string effectType) => IgnoreStatusEffectTypes.Contains(effectType);

    public string GetInCarNPCAnimator(string npcName)
    {
        foreach (var custom in CustomInVehicleNPCAnimators)
            if (custom.NPCName == npcName) return custom.CustomAnimatorController;
        return DefaultInVehicleNPCAnimator != "" ? DefaultInVehicleNPCAnimator : InVehiclePlayerAnimator;
    }

    public override ShopItemType GetShopItemType() => ShopItemType.Vehicle;

    public override string GetPreviewModel() => ShopModel != "" ? ShopModel : Model;

    public override IEnumerable<string> GetModels() => [ShopModel, Model, DestroyedModel];
}

public readonly record struct CustomInVehicleNPCAnimator(string NPCName, string CustomAnimatorController);
