using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>An entry of the render scene, which is culled as a whole.</summary>
internal struct DrawnThing
{
    /// <summary>The render data; null while the entry is free.</summary>
    public ShownModel? Model;

    /// <summary>The renderer; null for instances, which have neither pose nor own values.</summary>
    public ModelRenderer? Source;

    /// <summary>The pose; null for things that only move as a whole.</summary>
    public NodeMatrices? Pose;

    /// <summary>The renderer's own colours and numbers, or null.</summary>
    public Vector4[]? Look;

    /// <summary>What it hangs on, which decides in its stead whether it is in the camera's way; null where it stands by itself.</summary>
    public ShownModel? Bearer;

    public Matrix4x4 Place;
    public Matrix4x4 PlaceBefore;
    public Vector4 Tint;
    public bool CastsShadow;

    /// <summary>Whether it becomes see-through in front of the camera's subject.</summary>
    public bool GivesWay;

    /// <summary>Whether it does so only for a camera that stands in a house: any other one avoids it.</summary>
    public bool IsHouse;

    /// <summary>Whether it fades as a whole instead, by where its root object stands.</summary>
    public bool FadesWithRoot;

    /// <summary>Whether it stays faintly where it would fade away.</summary>
    public bool StaysFaintly;

    /// <summary>Whether it vanishes while the camera is in its bounding box.</summary>
    public bool IsHull;

    /// <summary>Radius and height of its trunk or pole, 0 where it has none.</summary>
    public Vector2 Stem;

    /// <summary>Whether it needs the richest shader: for ice, heat, a shield, a rim light or a part that is missing.</summary>
    public bool IsSpecial;

    /// <summary>Whether it has not moved since the last frame.</summary>
    public bool IsStill;

    /// <summary>Whether a body carries it: decals on the ground and on walls don't stick to it.</summary>
    public bool IsAlive;

    /// <summary>Index of its data in the stream of the frame <see cref="SentFrame"/>.</summary>
    public int Data;

    public long SentFrame;

    /// <summary>The frame after the last one in which it was in the view of a camera that follows somebody.</summary>
    public long InViewUntil;

    /// <summary>Bounding box of what may be in the camera's way.</summary>
    public readonly Box Bounds => (Bearer ?? Model!).Model.Bounds;
}
