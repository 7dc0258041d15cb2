namespace Halyard.Game.Global.Interface.Look;

public enum Weight
{
    /// <summary>One choice among others.</summary>
    Plain,

    /// <summary>What most players will want here; at most one on a screen.</summary>
    Main,

    /// <summary>Loses something that does not come back.</summary>
    Danger,
}
