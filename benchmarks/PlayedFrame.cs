using Halyard.Engine.Development;

namespace Halyard.Benchmarks;

/// <summary>What a frame of the whole game took of the main thread, in milliseconds. Time lost to other programs is left out.</summary>
/// <param name="Work">All of it.</param>
/// <param name="Parts">What the world has measured of it, which is all but what the driver does.</param>
/// <param name="Collecting">Those of them in which all threads stood for a collection.</param>
/// <param name="Compiling">Those of them in which this thread had to compile code, which a published program brings along.</param>
/// <param name="AllThreads">Processor time of all threads. Where that is far less, the frame waited for some that other programs kept from working.</param>
internal readonly record struct PlayedFrame(double Work, FrameCost Parts, double Collecting, double Compiling, double AllThreads)
{
    public override string ToString()
        => $"{Work:0.0} ms: {Parts.Step:0.0} in steps, {Parts.Logic:0.0} in logic, {Parts.Draw:0.0} in preparing the picture, "
            + $"{Work - Parts.Total:0.0} in uploads and drawing; {Collecting:0.0} of all in collections, {Compiling:0.0} in compiling; "
            + $"all threads worked {AllThreads:0.0}";
}
