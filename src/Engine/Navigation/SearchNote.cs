using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>A triangle's data for the running search. Data of earlier searches are told by their number.</summary>
internal struct SearchNote
{
    public int Search;
    public bool IsDone;

    /// <summary>Cost in metres up to <see cref="At"/>, where the path enters the triangle.</summary>
    public float Walked;

    public Vector3 At;
    public int Before;
    public Vector3 Left;
    public Vector3 Right;
}
