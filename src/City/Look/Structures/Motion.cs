using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>A turn about an axis that goes on for ever: round and round where Swing is 0, else so many degrees to and fro.</summary>
internal readonly record struct Motion(Vector3 Axis, float Seconds, float Swing = 0)
{
    public Quaternion At(double time)
    {
        float phase = (float)(time / Seconds % 1);
        return Rotations.About(Axis, Swing == 0 ? phase * 360 : Swing * MathF.Sin(phase * MathF.Tau));
    }
}
