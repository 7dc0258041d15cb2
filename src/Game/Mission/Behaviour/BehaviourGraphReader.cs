/*
 * Builds a graph of linked nodes from a JSON file, following "like" to another file and "machine"
 * to a sub-graph. Each step hands down a dictionary of values, from which Fill replaces the $names
 * before a text is looked up as a state or parsed by BehaviourWords. Parsed files and words are
 * kept as long as the reader, while nodes are made anew at each Read. After a fault reading goes
 * on, so the graph may lack parts.
 */
using Halyard.Engine.Content;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Behaviour;

/// <summary>Reads the graphs of one folder of content/behaviour, whose README describes the format. Faults are reported with their line.</summary>
/// <param name="content">Where the files lie.</param>
/// <param name="folder">Such as "people".</param>
/// <param name="faultsOf">Makes the list of mistakes for a file, by its path below the content folder.</param>
/// <param name="context">Injects services into actions and decisions; none where the graphs are only checked.</param>
public sealed class BehaviourGraphReader<TRunner>(ContentFolder content, string folder, Func<string, Faults> faultsOf, BindoraContext? context)
{
    private const string Exit = "Exit";

    /// <summary>What was read, by path: most graphs are made of the same parts.</summary>
    private readonly Dictionary<string, DataValue> files = [];

    private readonly BehaviourWords<TRunner> words = new(context);

    public BehaviourGraph<TRunner> Read(string name) => Read(name, values: [], isSubGraph: false, depth: 0);

    private BehaviourGraph<TRunner> Read(string name, Dictionary<string, string> values, bool isSubGraph, int depth)
    {
        string path = $"behaviour/{folder}/{name}.json";
        if (!files.TryGetValue(path, out var file)) files[path] = file = DataValue.Read(content.PathOf(path), faultsOf(path));
        // Done before "like" is followed, so that the values of this file override those of the
        // file it names.
        values = With(file, values, outerWins: true);
        BehaviourGraph<TRunner> graph = new();
        // Files at depths 0 to 3 may name another one; at depth 4 "like" gives a fault and an
        // empty graph, which ends a circle.
        if (file.Find("like") is not { } like) graph = ReadGraph(file, values, isSubGraph);
        else if (depth < 4) graph = Read(like.Text(), values, isSubGraph, depth + 1);
        else like.Fault("These graphs are like each other in a circle.");
        file.FaultUnread();
        return graph;
    }

    /// <summary>The values of the $names. Those of a file are defaults, which whoever uses the file overrides.</summary>
    private static Dictionary<string, string> With(DataValue holder, Dictionary<string, string> outer, bool outerWins)
    {
        var values = new Dictionary<string, string>(outer);
        // Values are filled from the outer ones, not from each other: with speed=1 outside and
        // speed=2, range=$speed here, range becomes 1, and speed stays 1 only if outerWins.
        foreach (var (name, value) in holder.Find("with")?.Fields ?? [])
            if (!outerWins || !outer.ContainsKey(name)) values[name] = Fill(value, outer);
        return values;
    }

    private static string Fill(DataValue value, Dictionary<string, string> values)
    {
        string text = value.Text();
        if (!text.Contains('$')) return text;
        // Longest names first: with speed=1 and speedMax=3, "$speedMax" would otherwise become
        // "1Max".
        foreach (var (name, with) in values.OrderByDescending(pair => pair.Key.Length)) text = text.Replace("$" + name, with);
        if (text.Contains('$')) value.Fault($"Nobody gives a value to the $name in \"{text}\".");
        return text;
    }

    private BehaviourGraph<TRunner> ReadGraph(DataValue file, Dictionary<string, string> values, bool isSubGraph)
    {
        var graph = new BehaviourGraph<TRunner>();
        var states = file.Get("states").Fields;
        // All nodes exist before any way is read, so a way can lead to a later state or back to
        // its own. ToDictionary would throw on a name that occurs twice.
        var nodes = states.DistinctBy(state => state.Name).ToDictionary(state => state.Name, state => new BehaviourNode<TRunner>(state.Name, graph));
        if (isSubGraph) nodes[Exit] = graph.ExitState = new(Exit, graph);
        var reached = new HashSet<BehaviourNode<TRunner>?>();

        graph.StartState = Target(file.Get("start"));
        // The runner looks for the exit only in the target of a transition, so as a start this
        // marker would become current, without actions or ways.
        if (graph.StartState != null && graph.StartState == graph.ExitState) file.Fault("A sub-graph can't start at its exit.");
        graph.GlobalTransitions = [.. Items(file, "always")
            .Select(way => new GlobalTransition<TRunner>([.. Items(way, "except").Select(Node).OfType<BehaviourNode<TRunner>>()], ReadTransition(way)))];
        foreach (var (name, state) in states)
        {
            if (state.Find("machine") is { } machine) ReadMachine(nodes[name], state, machine);
            else
            {
                // A word that can't be parsed comes back as null, its fault already noted, and is
                // dropped.
                nodes[name].Actions = [.. Items(state, "do")
                    .Select(word => words.Action(word, Fill(word, values))).OfType<BehaviourAction<TRunner>>()];
                nodes[name].Transitions = [.. Items(state, "ways").Select(ReadTransition)];
            }
        }

        // A state whose only way starts at itself counts as reached; one that is only named in
        // "except" does not.
        foreach (var (name, state) in states)
            if (!reached.Contains(nodes[name])) state.Fault($"No way leads to \"{name}\".");
        return graph;

        void ReadMachine(BehaviourNode<TRunner> node, DataValue state, DataValue machine)
        {
            node.ExitTransition = Target(state.Get("exit"));
            var inner = With(state, values, outerWins: false);
            // The runner remembers one machine at a time, hence one level, which also stops a
            // graph that names itself as its machine. It relies on ExitTransition when it leaves,
            // so without one no sub-graph is attached.
            if (isSubGraph) machine.Fault("A sub-graph can't hold another machine.");
            else if (node.ExitTransition != null) node.BehaviourMachine = Read(Fill(machine, values), inner, isSubGraph: true, depth: 0);
        }

        Transition<TRunner> ReadTransition(DataValue way)
        {
            var (to, otherwise) = (way.Find("to"), way.Find("else"));
            if (to == null && otherwise == null) way.Fault("A way needs \"to\" or \"else\".");
            // Without "when" there are no decisions, and the way always leads to its "to".
            var decisions = Items(way, "when").Select(word => words.Decision(word, Fill(word, values))).OfType<BehaviourDecision<TRunner>>();
            return new([.. decisions], Target(to), Target(otherwise));
        }

        BehaviourNode<TRunner>? Target(DataValue? name)
        {
            var node = Node(name);
            reached.Add(node);
            return node;
        }

        BehaviourNode<TRunner>? Node(DataValue? name)
        {
            if (name == null) return null;
            if (nodes.TryGetValue(Fill(name, values), out var node)) return node;
            if (name.IsText) name.Fault($"There is no state \"{name.Text()}\" in this graph.");
            return null;
        }
    }

    private static IReadOnlyList<DataValue> Items(DataValue holder, string field) => holder.Find(field)?.Items ?? [];
}
