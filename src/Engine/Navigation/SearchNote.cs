using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>A triangle's data for the running search.</summary>
internal struct SearchNote
{
    /// <summary>The triangle's number in the mesh.</summary>
    public int Triangle;

    public bool IsDone;

    /// <summary>Cost in metres up to <see cref="At"/>, where the path enters the triangle; infinite until the search has reached it.</summary>
    public float Walked;

    public Vector3 At;
    public int Before;
    public Vector3 Left;
    public Vector3 Right;
}
