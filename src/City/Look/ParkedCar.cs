using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>A vehicle parked in the city.</summary>
public readonly record struct ParkedCar(ParkedKind Kind, PaintColour? Paint, Matrix4x4 Place)
{
    /// <summary>Heading in degrees to the right of north.</summary>
    public float Turn => float.RadiansToDegrees(MathF.Atan2(Place.M31, Place.M33));

    public Vector2 At => new(Place.M41, Place.M43);

    public Quaternion Rotation => Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(Place));
}
