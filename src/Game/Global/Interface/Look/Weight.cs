namespace Halyard.Game.Global.Interface.Look;

public enum Weight
{
    /// <summary>An ordinary choice.</summary>
    Plain,

    /// <summary>The default choice; at most one on a screen.</summary>
    Main,

    /// <summary>A destructive choice that can't be undone.</summary>
    Danger,
}
