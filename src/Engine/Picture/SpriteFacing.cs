namespace Halyard.Engine.Picture;

public enum SpriteFacing
{
    ToEye,

    /// <summary>Turns toward the eye but stays upright.</summary>
    Upright,

    /// <summary>Lies in the x and y axes of its object.</summary>
    Fixed,
}
