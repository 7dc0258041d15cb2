using Halyard.Engine.Content;

namespace Halyard.Engine.Timelines;

/// <summary>The timelines in content/timelines, each read when it is first asked for.</summary>
public sealed class TimelineLibrary(World world)
{
    public const string Folder = "timelines";

    private readonly Dictionary<string, Timeline> timelines = [];

    /// <summary>A timeline whose file is missing or faulty is told in the log, and plays what could be read of it.</summary>
    public Timeline Get(string name)
    {
        if (timelines.TryGetValue(name, out var timeline)) return timeline;
        string file = $"{Folder}/{name}.json";
        var faults = new Faults("content/" + file);
        timeline = Read(name, DataValue.Read(world.Content.PathOf(file), faults));
        foreach (string fault in faults.All) world.Log.Error(fault);
        return timelines[name] = timeline;
    }

    public Timeline Read(string name, DataValue data) => new TimelineReader(world).Read(name, data);
}
