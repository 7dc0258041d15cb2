namespace Halyard.Game.Global.Interface.Views;

/// <summary>The layer of a view in its canvas.</summary>
public enum ViewType
{
    /// <summary>The one main screen.</summary>
    Content = 0,

    /// <summary>The one bar beside it.</summary>
    Toolbar = 1,

    /// <summary>Dialogs, which lie on each other.</summary>
    PopUp = 2,

    /// <summary>One strip that outranks all others.</summary>
    Banner = 3,
}
