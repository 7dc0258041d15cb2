using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content.Checking;

namespace Halyard.Game.Mission.Behaviour;

/// <summary>The behaviour graphs of one folder of content/behaviour, read once for a mission. Its subfolders hold their sub-graphs.</summary>
/// <param name="folder">Such as "people".</param>
internal sealed class BehaviourLibrary<TRunner>(string folder) : Component, IPostResolved
{
    [Inject] private BindoraContext context = null!;

    private Dictionary<string, BehaviourGraph<TRunner>> graphs = [];

    public BehaviourGraph<TRunner> this[string name] => graphs[name];

    /// <summary>Checks every graph of a folder, and that there is one for each of the given names.</summary>
    public static void Check(ContentAudit audit, string folder, IEnumerable<string> names)
        => ReadAll(new(audit.Content, folder, audit.FaultsOf, context: null), NamesIn(audit.Content, folder).Union(names));

    public void PostResolved()
    {
        var files = new List<Faults>();
        graphs = ReadAll(new(World.Content, folder, FaultsOf, context), NamesIn(World.Content, folder));
        foreach (string fault in files.SelectMany(file => file.All)) World.Log.Error(fault);

        Faults FaultsOf(string path)
        {
            files.Add(new("content/" + path));
            return files[^1];
        }
    }

    private static IEnumerable<string> NamesIn(ContentFolder content, string folder)
        => content.NamesIn($"behaviour/{folder}").Where(name => !name.Contains('/'));

    private static Dictionary<string, BehaviourGraph<TRunner>> ReadAll(BehaviourGraphReader<TRunner> reader, IEnumerable<string> names)
        => names.ToDictionary(name => name, reader.Read);
}
