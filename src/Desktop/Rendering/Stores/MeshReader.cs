using System.Collections.Concurrent;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>
/// Reads the arrays of stored meshes on a thread of its own. PERF: those of the pool may be busy with the city for longer than a frame has, and to start a new one
/// for each mesh takes long, too.
/// </summary>
internal sealed class MeshReader
{
    private readonly BlockingCollection<Task<Mesh>> waiting = [];

    public MeshReader() => new Thread(Run) { IsBackground = true, Name = "Meshes" }.Start();

    public Task<Mesh> Read(Mesh mesh)
    {
        var reading = new Task<Mesh>(mesh.WithArrays);
        waiting.Add(reading);
        return reading;
    }

    /// <summary>Ends the thread once it has read what it was asked for.</summary>
    public void End() => waiting.CompleteAdding();

    private void Run()
    {
        foreach (var reading in waiting.GetConsumingEnumerable()) reading.RunSynchronously(TaskScheduler.Default);
    }
}
