namespace Halyard.Engine.Interface;

/// <summary>Commands for navigating menus without a pointer. The bindings of the situation "menu" have these names as actions.</summary>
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

    /// <summary>An extra action of the open screen, such as a reset.</summary>
    Extra,
    Erase,
}
