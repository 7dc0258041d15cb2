using Halyard.Engine.Content;
using Halyard.Engine.Logging;

namespace Halyard.Engine.Animation;

/// <summary>
/// The clips of one skeleton: models/people/clips.json holds their metadata and clips.glb beside it the movement of the bones; pairs named clips_…
/// add to them. Every model whose bones have the same names can play them.
/// </summary>
public sealed class ClipSet
{
    private readonly Dictionary<string, Clip> clips = [];
    private readonly Lazy<Task<Rig>> movement;

    internal ClipSet(string name, ContentFolder content, Log log)
    {
        Name = name;
        var files = new List<(string Path, List<Clip> Clips)>();
        foreach (string path in FilesOf(content.PathOf($"models/{name}.json"))) files.Add((Path.ChangeExtension(path, "glb"), ReadFacts(path, log)));
        movement = new(() => Task.Run(() => TakeOver(ClipMovement.Of(files), log)));
    }

    public string Name { get; }

    public IReadOnlyCollection<Clip> All => clips.Values;

    /// <summary>The skeleton of the clips. Blocks until it is read if nobody called <see cref="Prepare"/> in time.</summary>
    public Rig Rig => movement.Value.GetAwaiter().GetResult();

    /// <summary>Starts reading the poses in the background.</summary>
    public Task Prepare() => movement.Value;

    public Clip? Find(string clip) => clips.GetValueOrDefault(clip);

    private static IEnumerable<string> FilesOf(string first)
    {
        string folder = Path.GetDirectoryName(first)!, pattern = Path.GetFileNameWithoutExtension(first) + "_*.json";
        return Directory.Exists(folder) ? Directory.EnumerateFiles(folder, pattern).Order(StringComparer.Ordinal).Prepend(first) : [first];
    }

    private Rig TakeOver(ClipMovement read, Log log)
    {
        foreach (var (text, error) in read.Faults) log.Error(text, error);
        foreach (var clip in clips.Values) clip.Frames = read.Frames.GetValueOrDefault(clip.Name);
        return read.Rig;
    }

    private List<Clip> ReadFacts(string path, Log log)
    {
        var faults = new Faults(path);
        var facts = DataValue.Read(path, faults);
        var read = new List<Clip>();
        foreach (var (name, value) in facts.Fields)
        {
            read.Add(Clip.Read(name, value));
            if (!clips.TryAdd(name, read[^1])) value.Fault($"Another file has a clip \"{name}\" already.");
        }
        facts.FaultUnread();
        foreach (string fault in faults.All) log.Error(fault);
        return read;
    }
}
