namespace Halyard.Engine.Picture;

/// <summary>How something see-through meets what lies behind it.</summary>
public enum Blend
{
    /// <summary>Covers it by its opacity: smoke, marks.</summary>
    Cover,

    /// <summary>Adds its light: fire, sparks, beams.</summary>
    Add,
}
