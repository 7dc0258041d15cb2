namespace Halyard.Game.Content;

/// <summary>Differences between the kinds of vehicles, for code that handles all of them alike.</summary>
public sealed record VehicleKind
{
    /// <summary>Handling files of the vehicle families.</summary>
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

    /// <summary>Whether it joins the traffic when nobody drives it, and its distance counts as driving; the others are special vehicles.</summary>
    public bool IsCarLike { get; init; }

    /// <summary>Whether it has two wheels and a saddle.</summary>
    public bool IsRidden { get; init; }

    public bool IsBoardedAtOnce { get; init; }

    /// <summary>Whether neither its engine nor its driver drowns.</summary>
    public bool IsAtHomeUnderWater { get; init; }

    public int MinWheelsToDrive { get; init; }

    /// <summary>Damage per metre a second when the hero rams something with it.</summary>
    public float DamagePerSpeed { get; init; } = 5;

    /// <summary>Whether shots through the seat can hit the hero.</summary>
    public bool ExposesDriver { get; init; }

    /// <summary>Whether the driver is enclosed and can't fire his own weapons.</summary>
    public bool EnclosesDriver { get; init; }

    /// <summary>Whether the hero's own weapons damage it while he drives it.</summary>
    public bool TakesOwnHits { get; init; }

    public bool IsHurtByBlasts { get; init; }
    public bool IsPushedByBlasts { get; init; }

    /// <summary>The statistic that counts its distance on the ground, besides that of driving.</summary>
    public GameStatisticsType WayOnGround { get; init; } = GameStatisticsType.None;

    public GameStatisticsType WayInAir { get; init; } = GameStatisticsType.None;

    /// <summary>Sets both distance statistics.</summary>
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
