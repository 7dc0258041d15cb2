namespace Halyard.Game.Common.Input;

/// <summary>The sets of bindings in content/input/bindings.json: the same key does one thing on foot and another at the wheel.</summary>
public static class KeySituations
{
    public const string Foot = "foot";
    public const string Vehicle = "vehicle";
    public const string Aircraft = "aircraft";
    public const string Map = "map";
}
