using System.Numerics;
using Halyard.Engine;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// The view frustum. What can be seen from somewhere: the four sides of a view and its far end, and how large things must be to be worth
/// drawing.
/// </summary>
internal struct Sight
{
    /// <summary>Share of half the view's height below which a thing is left out.</summary>
    public const float Smallest = 0.006f;

    public Vector4 Left, RightSide, Bottom, Top, Far;

    /// <summary>Distances count from here, also for shadow maps.</summary>
    public Vector3 Eye;

    /// <summary>A thing's radius divided by its distance and by this is its share of the view.</summary>
    public float Lens;

    /// <summary>Metres; smaller things are left out at any distance.</summary>
    public float SmallestRadius;

    /// <summary>Metres from the eye within which no thing is left out for its small share of the view.</summary>
    public float SureReach;

    /// <summary>Without perspective the lens is half the view's height in metres, and distance does not count.</summary>
    public bool IsFlat;

    /// <summary>Multiplies each thing's share of the view when its degree of detail is chosen.</summary>
    public float Detail;

    public bool OnlyCasting;

    /// <summary>Of a cascade of the sun's shadow maps: where its shadows are seen.</summary>
    public Receivers Receivers;

    /// <summary>For a face of a reflection probe, which is too small to show a cross-fade between levels of detail.</summary>
    public bool IsProbe;

    public uint Layers;

    public Sight(in Matrix4x4 clip, Vector3 eye, float lens)
    {
        Vector4 x = new(clip.M11, clip.M21, clip.M31, clip.M41), y = new(clip.M12, clip.M22, clip.M32, clip.M42);
        Vector4 z = new(clip.M13, clip.M23, clip.M33, clip.M43), w = new(clip.M14, clip.M24, clip.M34, clip.M44);
        (Left, RightSide, Bottom, Top) = (Side(w + x), Side(w - x), Side(w + y), Side(w - y));
        Far = Side(w - z);
        (Eye, Lens, Detail, Layers) = (eye, lens, 1, uint.MaxValue);
    }

    public readonly bool Sees(in Box box)
        => Reaches(box, Left) && Reaches(box, RightSide) && Reaches(box, Bottom) && Reaches(box, Top) && Reaches(box, Far)
            && Receivers.AreShadedBy(box.Centre, 0, box.Size / 2);

    private static bool Reaches(in Box box, Vector4 side)
    {
        var inwards = side.AsVector3();
        return Vector3.Dot(box.Centre, inwards) + Vector3.Dot(box.Size / 2, Vector3.Abs(inwards)) + side.W > 0;
    }

    private static Vector4 Side(Vector4 side) => side / new Vector3(side.X, side.Y, side.Z).Length();
}
