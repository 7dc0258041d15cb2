namespace Halyard.Game.Common.Input;

/// <summary>Names of the binding sets in content/input/bindings.json: the same key does one thing on foot and another at the wheel.</summary>
public static class KeySituations
{
    public const string Foot = "foot";
    public const string Vehicle = "vehicle";

    /// <summary>Vehicles that go where the view points: the left stick moves, and the triggers fire.</summary>
    public const string Tank = "tank";

    /// <summary>Helicopters.</summary>
    public const string Aircraft = "aircraft";

    public const string Plane = "plane";
    public const string Map = "map";
    public const string CashMachine = "cash machine";

    /// <summary>Menus and dialogs. Its actions are the names of the interface's keys.</summary>
    public const string Menu = "menu";
}
