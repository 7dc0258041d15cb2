namespace Halyard.Game.Global.Interface.Look;

public enum GroundKind
{
    /// <summary>A flag as high as the screen that carries a menu; the city goes on beside it.</summary>
    Column,

    /// <summary>Something to read, with its shadow on the city.</summary>
    Sheet,

    /// <summary>Something to decide, hanging from the top of the screen.</summary>
    Banner,

    /// <summary>Ink over the city, so that only what lies above it counts.</summary>
    Veil,

    /// <summary>A plate of ink.</summary>
    Plate,
}
