namespace Halyard.Game.Content;

/// <summary>What differs between the kinds of vehicles, for everybody who treats all of them with one piece of code.</summary>
public sealed record VehicleKind
{
    /// <summary>The files that tell how vehicles handle.</summary>
    public const string Wheels = "vehicles/handling.json", Hovering = "vehicles/hovering.json", Floating = "vehicles/floating.json";

    private static readonly VehicleKind Wheeled = new()
    {
        IsCarLike = true, DamagePerSpeed = 1, ExposesDriver = true, TakesOwnHits = true, IsHurtByBlasts = true, IsPushedByBlasts = true,
    };

    private static readonly VehicleKind Car = Wheeled with
    {
        MinWheelsToDrive = 3, WayOnGround = GameStatisticsType.DriveCar, WayInAir = GameStatisticsType.FlyInCar,
    };

    private static readonly VehicleKind Bicycle = Wheeled with { MinWheelsToDrive = 2, IsRidden = true };
    private static readonly VehicleKind Moto = Bicycle with { WayOnGround = GameStatisticsType.DriveMoto, WayInAir = GameStatisticsType.FlyInMoto };
    private static readonly VehicleKind Transformer = Wheeled with { IsCarLike = false };
    private static readonly VehicleKind Ball = Transformer with { EnclosesDriver = true, MinWheelsToDrive = 2, DamagePerSpeed = 0.5f, TakesOwnHits = false };
    private static readonly VehicleKind Tank = new()
    {
        MinWheelsToDrive = 3, IsBoardedAtOnce = true, IsPushedByBlasts = true, Way = GameStatisticsType.DriveTank,
    };

    private static readonly VehicleKind Heli = new()
    {
        Handling = Hovering, IsHurtByBlasts = true, IsPushedByBlasts = true, Way = GameStatisticsType.DriveHelicopter,
    };

    private static readonly VehicleKind Aircraft = new() { TakesOwnHits = true, Way = GameStatisticsType.DrivePlane };
    private static readonly VehicleKind Ship = new() { Handling = Floating, IsBoardedAtOnce = true, ExposesDriver = true };
    private static readonly VehicleKind Submarine = new() { Handling = Hovering, IsAtHomeUnderWater = true, EnclosesDriver = true };

    public string Handling { get; private init; } = Wheels;

    /// <summary>Belongs to the traffic when nobody drives it; the others are special vehicles.</summary>
    public bool IsCarLike { get; init; }

    /// <summary>Has two wheels and a saddle.</summary>
    public bool IsRidden { get; init; }

    public bool IsBoardedAtOnce { get; init; }

    /// <summary>Neither its engine nor its driver drowns.</summary>
    public bool IsAtHomeUnderWater { get; init; }

    public int MinWheelsToDrive { get; init; }

    /// <summary>For each metre a second with which the hero drives it into something.</summary>
    public float DamagePerSpeed { get; init; } = 5;

    /// <summary>Shots through the seat can hit the hero.</summary>
    public bool ExposesDriver { get; init; }

    /// <summary>He can't fire his own weapons out of it.</summary>
    public bool EnclosesDriver { get; init; }

    /// <summary>The hero's own weapons harm it while he drives it.</summary>
    public bool TakesOwnHits { get; init; }

    public bool IsHurtByBlasts { get; init; }
    public bool IsPushedByBlasts { get; init; }

    /// <summary>Under what its metres are counted, besides all driving.</summary>
    public GameStatisticsType WayOnGround { get; init; } = GameStatisticsType.None;

    public GameStatisticsType WayInAir { get; init; } = GameStatisticsType.None;

    /// <summary>Both.</summary>
    private GameStatisticsType Way { init => (WayOnGround, WayInAir) = (value, value); }

    public static VehicleKind Of(VehiclePrototype prototype) => prototype switch
    {
        VehiclePrototype.Car => Car,
        VehiclePrototype.Moto => Moto,
        VehiclePrototype.Bicycle => Bicycle,
        VehiclePrototype.Mech => Wheeled,
        VehiclePrototype.Transformer => Transformer,
        VehiclePrototype.Ball => Ball,
        VehiclePrototype.Tank => Tank,
        VehiclePrototype.Heli => Heli,
        VehiclePrototype.Aircraft => Aircraft,
        VehiclePrototype.Ship => Ship,
        _ => Submarine,
    };
}
