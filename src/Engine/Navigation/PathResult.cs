namespace Halyard.Engine.Navigation;

public enum PathResult
{
    /// <summary>No path: the start is not near any walkable ground.</summary>
    None,

    /// <summary>The path ends at the reachable point nearest to the goal.</summary>
    Partial,

    Complete,
}
