using Halyard.Engine.Content;
using Halyard.Engine.Logging;

namespace Halyard.Engine.Animation;

/// <summary>
/// The clips of one file: models/people/clips.json states what they are, clips.glb beside it how the bones move. Every model whose
/// bones have the same names can play them.
/// </summary>
public sealed class ClipSet
{
    private readonly Dictionary<string, Clip> clips = [];
    private readonly Lazy<Task<Rig>> movement;

    internal ClipSet(string name, ContentFolder content, Log log)
    {
        Name = name;
        var faults = new Faults(content.PathOf($"models/{name}.json"));
        var facts = DataValue.Read(faults.File, faults);
        foreach (var (clip, value) in facts.Fields) clips[clip] = Clip.Read(clip, value);
        facts.FaultUnread();
        foreach (string fault in faults.All) log.Error(fault);
        string path = content.PathOf($"models/{name}.glb");
        movement = new(() => Task.Run(() => ClipReader.Read(path, this, log)));
    }

    public string Name { get; }

    public IReadOnlyCollection<Clip> All => clips.Values;

    /// <summary>The bones of the clips, after waiting for them where nobody called <see cref="Prepare"/> in time.</summary>
    public Rig Rig => movement.Value.GetAwaiter().GetResult();

    /// <summary>Begins to read the poses, which will be needed soon.</summary>
    public Task Prepare() => movement.Value;

    public Clip? Find(string clip) => clips.GetValueOrDefault(clip);
}
