using System.Numerics;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>One thing in the world that is seen or not seen as a whole.</summary>
internal struct Thing
{
    /// <summary>None while the place in the table is free.</summary>
    public ShownModel? Model;

    /// <summary>None for copies, which have neither pose nor own values.</summary>
    public ModelRenderer? Source;

    /// <summary>None for things that only stand or move as a whole.</summary>
    public Pose? Pose;

    /// <summary>The renderer's own colours and numbers, none where it has none.</summary>
    public Vector4[]? Look;

    public Matrix4x4 Place;
    public Matrix4x4 PlaceBefore;
    public Vector4 Tint;
    public bool CastsShadow;

    /// <summary>Radius and height of its trunk or pole, 0 where it has none.</summary>
    public Vector2 Stem;

    /// <summary>Ice, heat, a shield or a part that is missing: the richest shader draws it.</summary>
    public bool IsSpecial;

    /// <summary>It stands where it stood a frame ago.</summary>
    public bool IsStill;

    /// <summary>Carried by a body: marks on the ground and on walls don't stick to it.</summary>
    public bool IsAlive;

    /// <summary>Where its data lies in the stream of the frame <see cref="SentFrame"/>.</summary>
    public int Data;

    public long SentFrame;
}
