namespace Halyard.Game.Mission.Vehicle.Sounds;

/// <summary>Names of the sounds that all vehicles share. Records name the others.</summary>
public static class VehicleSounds
{
    public const string CopSiren = "Car/CopSiren";
    public const string DoorOpen = "Car/DoorOpen";
    public const string DoorClose = "Car/DoorClose";

    /// <summary>The sound of a door or hatch that opens and shuts.</summary>
    public const string Enter = "Car/Enter";

    /// <summary>Tyres and wind at speed.</summary>
    public const string Roar = "Car/Roar";

    /// <summary>Air that beats at the doors of a fast helicopter.</summary>
    public const string Slipstream = "Helicopter/Air";

    /// <summary>The clutch lets go and another gear goes in.</summary>
    public const string Shift = "Car/Shift";

    /// <summary>Sheet metal along a wall.</summary>
    public const string Scrape = "Car/Scrape";

    /// <summary>Flames out of an engine or a wreck.</summary>
    public const string Fire = "Car/Fire";

    /// <summary>The siren of a police car whose crew is out: a short wail now and then.</summary>
    public const string LeftSiren = "Car/CopSiren/Left";

    /// <summary>Police cars that come from some streets away.</summary>
    public const string DistantSiren = "Car/CopSiren/Distant";

    /// <summary>An engine that swallows water and dies.</summary>
    public const string Drowned = "Car/Drowned";

    public const string MechStep = "Mech/Step";
    public const string LightCrash = "Hit/Car/Light";
    public const string HardCrash = "Hit/Car/Hard";

    /// <summary>Lamps and panes that burst.</summary>
    public const string BrokenGlass = "Hit/GlassBreak";

    /// <summary>A car that is pressed flat: weight, windows, roof.</summary>
    public const string Crushed = "Hit/Car/Crushed";

    /// <summary>The same for a hull of planks, and the sound of one that runs up a beach.</summary>
    public const string LightKnock = "Hit/Boat/Light", HardKnock = "Hit/Boat/Hard", Aground = "Boat/Aground";
}
