namespace Halyard.Engine.Development;

/// <summary>What one frame cost, in milliseconds. The graphics driver's own work is not part of it.</summary>
public struct FrameCost
{
    /// <summary>All physics steps of the frame.</summary>
    public float Step;

    /// <summary>Everything else that the game does.</summary>
    public float Logic;

    /// <summary>Choosing and preparing what is drawn.</summary>
    public float Draw;

    public float Total;

    /// <summary>Bytes that the main thread allocated.</summary>
    public long Allocated;

    /// <summary>Draw calls of the last picture.</summary>
    public int DrawCalls;

    public long Triangles;
    public bool HadCollection;
}
