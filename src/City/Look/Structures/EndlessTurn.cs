using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>An endless rotation about an axis: round and round where Swing is 0, else to and fro by so many degrees.</summary>
internal readonly record struct EndlessTurn(Vector3 Axis, float Seconds, float Swing = 0)
{
    public Quaternion At(double time)
    {
        float phase = (float)(time / Seconds % 1);
        return Rotations.About(Axis, Swing == 0 ? phase * 360 : Swing * MathF.Sin(phase * MathF.Tau));
    }
}
