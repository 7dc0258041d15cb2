namespace Halyard.Game.Global.Interface.Look;

public enum BackdropKind
{
    /// <summary>A flag as high as the screen behind a menu; the city is visible beside it.</summary>
    Column,

    /// <summary>A sheet for content, with a shadow.</summary>
    Sheet,

    /// <summary>A dialog that hangs from the top of the screen.</summary>
    Banner,

    /// <summary>Semi-transparent ink over the whole city.</summary>
    Veil,

    /// <summary>A dark plate.</summary>
    Plate,

    /// <summary>Dark cloth behind words that lie over the city.</summary>
    Dark,
}
