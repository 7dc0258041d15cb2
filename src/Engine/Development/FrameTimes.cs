using System.Diagnostics;

namespace Halyard.Engine.Development;

/// <summary>A ring buffer with the costs of the last frames. Measuring allocates nothing, so it always runs.</summary>
public sealed class FrameTimes
{
    /// <summary>Number of frames that are kept.</summary>
    public const int Kept = 300;

    private readonly FrameCost[] costs = new FrameCost[Kept];
    private FrameCost current;
    private long frames;
    private double begun;
    private double stepsBegun;
    private long allocatedBefore;
    private int collectionsBefore;

    /// <summary>The clock, in milliseconds. A benchmark sets one that leaves out what other programs do.</summary>
    public Func<double> Now { get; set; } = static () => Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    /// <summary>Number of frames recorded, at most <see cref="Kept"/>.</summary>
    public int Count => (int)Math.Min(frames, Kept);

    /// <summary>The frame that is running or has just ended.</summary>
    public ref readonly FrameCost Current => ref current;

    /// <summary>The costs of a past frame; 0 is the newest finished one.</summary>
    public ref readonly FrameCost this[int ago] => ref costs[(frames - 1 - ago) % Kept];

    /// <summary>Ends the measurement of drawing: the picture has been prepared, and the driver's work does not count.</summary>
    public void EndDrawing()
    {
        Measure();
        current.Draw = current.Total - current.Step - current.Logic;
    }

    /// <summary>Records the draw calls and triangles of the frame, whether or not the driver gets them.</summary>
    public void SetDrawn(int drawCalls, long triangles) => (current.DrawCalls, current.Triangles) = (drawCalls, triangles);

    internal void BeginFrame()
    {
        if (begun != 0) costs[frames++ % Kept] = current;
        // Not every frame is drawn; what the last picture took stays known.
        current = new() { DrawCalls = current.DrawCalls, Triangles = current.Triangles };
        allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
        collectionsBefore = GC.CollectionCount(0);
        begun = Now();
    }

    internal void BeginSteps() => stepsBegun = Now();

    internal void EndSteps() => current.Step = (float)(Now() - stepsBegun);

    internal void EndLogic()
    {
        Measure();
        current.Logic = current.Total - current.Step;
    }

    private void Measure()
    {
        current.Total = (float)(Now() - begun);
        current.Allocated = GC.GetAllocatedBytesForCurrentThread() - allocatedBefore;
        current.HadCollection = GC.CollectionCount(0) != collectionsBefore;
    }
}
