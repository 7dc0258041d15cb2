using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A model of vehicle.</summary>
[Database("vehicles", "Vehicle", Order = 7)]
public sealed class VehicleInfo : ShopItemInfo
{
    public VehiclePrototype Prototype { get; init; }

    /// <summary>What it looks like, out of content/models.</summary>
    public string Model { get; init; } = "";

    /// <summary>What is left of it when it has burnt out.</summary>
    public string DestroyedModel { get; init; } = "";

    public float DefaultHealth { get; init; }

    /// <summary>Kilograms.</summary>
    public float Mass { get; init; }

    /// <summary>Of a driver without skill, in kilometres an hour.</summary>
    public float MinSpeedLimit { get; init; }

    public float MaxSpeedLimit { get; init; }
    public Kindred Kindred { get; init; } = Kindred.None;
    public Key<Resists> VehicleResist { get; init; }
    public float DropRagdollImpulseThreshold { get; init; }

    [MinMaxRange(0, 1)]
    public float DamageProbability { get; init; }

    public Key<WeaponInfo> MainGunWeaponName { get; init; }
    public Key<WeaponInfo> SecondGunWeaponName { get; init; }
    public string PreferedBehaviourType { get; init; } = "";
    public bool PlayerCantUseVehicle { get; init; }
    public Key<CarSound> CarSound { get; init; }
    public bool IsCanParking { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Vehicle;

    public override IEnumerable<string> GetModels() => [ShopModel, Model, DestroyedModel];
}
