namespace Halyard.Engine.Navigation;

public enum PathResult
{
    /// <summary>The start is not near any ground that one can walk on.</summary>
    None,

    /// <summary>The way ends as near to the goal as one can get.</summary>
    Partial,

    Complete,
}
