namespace Halyard.Engine.Picture;

/// <summary>Blend modes of transparent things.</summary>
public enum Blend
{
    /// <summary>Alpha blending: smoke, marks.</summary>
    Cover,

    /// <summary>Additive blending: fire, sparks, beams.</summary>
    Add,
}
