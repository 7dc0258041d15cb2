using System.Numerics;
using Halyard.Desktop.Rendering.Passes;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>A view frustum for culling: four side planes, the far end, and the smallest visible size.</summary>
internal struct Frustum
{
    /// <summary>Fraction of half the view's height below which a thing is culled.</summary>
    public const float Smallest = 0.006f;

    public Vector4 Left, RightSide, Bottom, Top, Far;

    /// <summary>Position from which distances are measured, also for shadow maps.</summary>
    public Vector3 Eye;

    /// <summary>Direction in which a perspective view looks.</summary>
    public Vector3 Ahead;

    /// <summary>Projection scale: a thing's radius divided by its distance and by this is its fraction of the view.</summary>
    public float Lens;

    /// <summary>Radius in metres below which things are culled at any distance.</summary>
    public float SmallestRadius;

    /// <summary>Distance in metres within which no thing is culled for its size.</summary>
    public float SureReach;

    /// <summary>Whether the view is orthographic: the scale is half its height in metres, and distance does not count.</summary>
    public bool IsFlat;

    /// <summary>Level-of-detail bias.</summary>
    public float Detail;

    public bool OnlyCasting;

    /// <summary>For a shadow cascade the region in which its shadows are visible.</summary>
    public Receivers Receivers;

    /// <summary>Whether this is a face of a reflection probe, which is too small to show a cross-fade between levels of detail.</summary>
    public bool IsProbe;

    /// <summary>Whether one level of detail fades into the next. Without smoothing that would show as dots.</summary>
    public bool FadesLevels;

    public uint Layers;

    /// <summary>The camera's subject, in front of which things become see-through.</summary>
    public Followed? Follows;

    /// <summary>The space of a staged picture in which nothing is drawn.</summary>
    public FreeRoom? KeepsFree;

    /// <summary>Takes down what shades the ground below it; null where the picture has no such shade.</summary>
    public Covers? Covers;

    public Frustum(in Matrix4x4 clip, Vector3 eye, float lens)
    {
        Vector4 x = new(clip.M11, clip.M21, clip.M31, clip.M41), y = new(clip.M12, clip.M22, clip.M32, clip.M42);
        Vector4 z = new(clip.M13, clip.M23, clip.M33, clip.M43), w = new(clip.M14, clip.M24, clip.M34, clip.M44);
        (Left, RightSide, Bottom, Top) = (Side(w + x), Side(w - x), Side(w + y), Side(w - y));
        Far = Side(w - z);
        (Eye, Ahead, Lens, Detail, Layers) = (eye, w.AsVector3().Unit(), lens, 1, uint.MaxValue);
    }

    public readonly bool Sees(in Box box)
        => Reaches(box, Left) && Reaches(box, RightSide) && Reaches(box, Bottom) && Reaches(box, Top) && Reaches(box, Far)
            && Receivers.AreShadedBy(box.Centre, 0, box.Size / 2);

    /// <summary>Whether a bounding sphere reaches into the frustum, of whatever size it is.</summary>
    public readonly bool Sees(Vector3 centre, float radius)
        => Reaches(centre, radius, Left) && Reaches(centre, radius, RightSide) && Reaches(centre, radius, Bottom) && Reaches(centre, radius, Top)
            && Reaches(centre, radius, Far);

    public readonly bool ShowsLayer(int layer) => (Layers >> layer & 1) != 0;

    private static bool Reaches(in Box box, Vector4 side)
    {
        var inwards = side.AsVector3();
        return Vector3.Dot(box.Centre, inwards) + Vector3.Dot(box.Size / 2, Vector3.Abs(inwards)) + side.W > 0;
    }

    private static bool Reaches(Vector3 centre, float radius, Vector4 side) => Vector3.Dot(centre, side.AsVector3()) + side.W > -radius;

    private static Vector4 Side(Vector4 side) => side / new Vector3(side.X, side.Y, side.Z).Length();
}
