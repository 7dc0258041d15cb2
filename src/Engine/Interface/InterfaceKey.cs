namespace Halyard.Engine.Interface;

/// <summary>
/// What a player can ask of a menu without pointing. The bindings of the situation "menu" have these names as actions.
/// </summary>
public enum InterfaceKey
{
    Up,
    Down,
    Left,
    Right,
    Choose,
    Back,

    /// <summary>The tab or category before or after the open one.</summary>
    Previous,
    Next,

    /// <summary>Whatever else the open screen offers, such as a reset.</summary>
    Extra,
    Erase,
}
