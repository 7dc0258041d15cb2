namespace Halyard.Game.Global.Interface.Views;

/// <summary>The layer of a view in its canvas.</summary>
public enum ViewType
{
    /// <summary>The main screen, of which one is open at a time.</summary>
    Content = 0,

    /// <summary>The toolbar beside it, of which one is open at a time.</summary>
    Toolbar = 1,

    /// <summary>Dialogs, which can be stacked.</summary>
    PopUp = 2,

    /// <summary>A single strip above all others.</summary>
    Banner = 3,
}
