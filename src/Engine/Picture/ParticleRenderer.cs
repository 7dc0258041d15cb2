using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Draws a cloud of particles that somebody else moves.</summary>
public sealed class ParticleRenderer : Renderer
{
    /// <summary>The first <see cref="Count"/> are drawn, each over the ones before it.</summary>
    public Particle[] Particles { get; set; } = [];

    public int Count { get; set; }

    /// <summary>
    /// None draws soft round dots. A picture of <see cref="ImageUse.Data"/> is a relief: red and green hold its slope, blue how deep and
    /// hot it is, opacity its density.
    /// </summary>
    public Image? Image { get; set; }

    /// <summary>Pictures across and down on the sheet.</summary>
    public int SheetAcross { get; set; } = 1;

    public int SheetDown { get; set; } = 1;

    public Blend Blend { get; set; }

    /// <summary>Fixed ones lie flat, like rings on water.</summary>
    public SpriteFacing Facing { get; set; }

    /// <summary>Height of a particle that does not turn, as a share of its width.</summary>
    public float Tallness { get; set; } = 1;

    /// <summary>A particle's place is the foot of its picture, not the middle.</summary>
    public bool Stands { get; set; }

    /// <summary>Multiplies the picture's opacity: above 1 edges get harder.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>Sun, sky and lamps fall on it, as on smoke and dust; else it keeps its colour.</summary>
    public bool IsLit { get; set; }

    /// <summary>Multiplies the colour, for what shines brighter than white.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>Metres over which a particle fades where it meets something solid.</summary>
    public float Softness { get; set; } = 0.5f;

    /// <summary>The particles' places and stretches count from the object, not from the world.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Metres by which it counts as nearer than it is: who of several at one place lies over the others.</summary>
    public float Nearer { get; set; }

    /// <summary>All particles lie within this box of the world. Empty: it is not known, and they are always drawn.</summary>
    public Box Bounds { get; set; } = Box.Empty;
}
