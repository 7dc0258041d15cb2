namespace Halyard.Engine.Picture;

public enum SpriteFacing
{
    ToEye,

    /// <summary>Turns toward the camera about the vertical axis only.</summary>
    Upright,

    /// <summary>Lies in the xy plane of its object.</summary>
    Fixed,
}
