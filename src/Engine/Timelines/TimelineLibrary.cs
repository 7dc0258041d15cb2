using Halyard.Engine.Content;

namespace Halyard.Engine.Timelines;

/// <summary>Loads the timelines in content/timelines on first use and caches them.</summary>
public sealed class TimelineLibrary(World world)
{
    public const string Folder = "timelines";

    private readonly Dictionary<string, Timeline> timelines = [];

    /// <summary>The timeline of that name. Faults are logged, and what could be read of it plays.</summary>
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
