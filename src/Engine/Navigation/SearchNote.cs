using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>What the running search knows about a triangle. Notes of earlier searches are told by their number.</summary>
internal struct SearchNote
{
    public int Search;
    public bool IsDone;

    /// <summary>Metres walked up to <see cref="At"/>, where the way enters the triangle.</summary>
    public float Walked;

    public Vector3 At;
    public int Before;
    public Vector3 Left;
    public Vector3 Right;
    public NavigationLink? Link;
}
