using System.Runtime.CompilerServices;
using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content.Checking;

namespace Halyard.Game.Mission.Behaviour;

/// <summary>The behaviour graphs of one folder of content/behaviour, each read once for a mission. Its subfolders hold their sub-graphs.</summary>
/// <param name="folder">Such as "people".</param>
internal sealed class BehaviourLibrary<TRunner>(string folder) : Component, IPostResolved
{
    [Inject] private BindoraContext context = null!;

    private readonly Dictionary<string, BehaviourGraph<TRunner>> graphs = [];
    private readonly List<Faults> files = [];
    private readonly HashSet<string> told = [];
    private BehaviourGraphReader<TRunner>? reader;

    /// <summary>The graph of that name. Its faults are logged when it is read.</summary>
    public BehaviourGraph<TRunner> this[string name] => graphs.TryGetValue(name, out var graph) ? graph : graphs[name] = Read(name);

    /// <summary>The graph of a behaviour, which bears its name. PERF: the runtime would look for the name by reflection, anew after each collection.</summary>
    public BehaviourGraph<TRunner> Of<TKind>(TKind behaviour) where TKind : struct, Enum => this[Names<TKind>.All[Unsafe.BitCast<TKind, int>(behaviour)]];

    /// <summary>Checks every graph of a folder, and that there is one for each of the given names.</summary>
    public static void Check(ContentAudit audit, string folder, IEnumerable<string> names)
    {
        var reader = new BehaviourGraphReader<TRunner>(audit.Content, folder, audit.FaultsOf, context: null);
        foreach (string name in NamesIn(audit.Content, folder).Union(names)) reader.Read(name);
    }

    public void PostResolved()
    {
        // Nobody who plays waits for a file in the middle of a frame. PERF: a world that is stepped only reads what its people need, which is little.
        if (World.Scenes.WaitsForPreparation) return;
        foreach (string name in NamesIn(World.Content, folder))
        {
            _ = this[name];
            World.Interlude.Offer();
        }
    }

    private static IEnumerable<string> NamesIn(ContentFolder content, string folder)
        => content.NamesIn($"behaviour/{folder}").Where(name => !name.Contains('/'));

    private BehaviourGraph<TRunner> Read(string name)
    {
        reader ??= new(World.Content, folder, FaultsOf, context);
        var graph = reader.Read(name);
        foreach (string fault in files.SelectMany(file => file.All))
            if (told.Add(fault)) World.Log.Error(fault);
        return graph;

        Faults FaultsOf(string path)
        {
            files.Add(new("content/" + path));
            return files[^1];
        }
    }

    /// <summary>
    /// The names of an enumeration by their numbers. PERF: a dictionary of the enumeration itself would have forty methods of its own, all compiled in the frame in
    /// which the first driver gets a mind.
    /// </summary>
    private static class Names<TKind> where TKind : struct, Enum
    {
        public static readonly Dictionary<int, string> All = [];

        static Names()
        {
            foreach (int number in Enum.GetValuesAsUnderlyingType(typeof(TKind))) All[number] = Enum.GetName(typeof(TKind), number)!;
        }
    }
}
