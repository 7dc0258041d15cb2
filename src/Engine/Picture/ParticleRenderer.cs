using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Draws particles that somebody else moves.</summary>
public sealed class ParticleRenderer : Renderer
{
    /// <summary>The first <see cref="Count"/> are drawn, in order.</summary>
    public Particle[] Particles { get; set; } = [];

    public int Count { get; set; }

    /// <summary>
    /// The texture. Null draws soft round dots. One for <see cref="ImageUse.Data"/> is a relief: red and green hold its slope, blue how deep and hot
    /// it is, opacity its density.
    /// </summary>
    public Image? Image { get; set; }

    /// <summary>Columns and rows of the texture sheet.</summary>
    public int SheetAcross { get; set; } = 1;

    public int SheetDown { get; set; } = 1;

    public Blend Blend { get; set; }

    /// <summary>Billboard mode. Fixed particles lie flat, like rings on water.</summary>
    public SpriteFacing Facing { get; set; }

    /// <summary>Height of a particle as a factor of its width.</summary>
    public float Tallness { get; set; } = 1;

    /// <summary>Places the foot of the particle, not its middle, at its position.</summary>
    public bool Stands { get; set; }

    /// <summary>Multiplies the texture's opacity: above 1 edges get harder.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>Whether sun, sky and lamps light the particles, as with smoke and dust.</summary>
    public bool IsLit { get; set; }

    /// <summary>Multiplies the colour, for what shines brighter than white.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>Distance in metres over which a particle fades in front of a surface (soft particles).</summary>
    public float Softness { get; set; } = 0.5f;

    /// <summary>Whether the particles are in the object's local space.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Depth bias in metres for sorting among transparent things.</summary>
    public float Nearer { get; set; }
}
