/*
 * Reads one behaviour graph for each behaviour type but None and hands them out by type; the
 * content audit and the mission share one reading routine, so both cover the same graphs.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content.Checking;
using Halyard.Game.Mission.Behaviour;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>A kind of behaviour and its graph.</summary>
public readonly record struct NPCBehaviourLink(NPCBehaviourType Type, BehaviourGraph<NPCBehaviourController> Graph);

/// <summary>The graphs of content/behaviour/people, read once for a mission, with its services in their actions and decisions.</summary>
[Singleton]
internal sealed class NPCBehaviours : Component, IPostResolved
{
    private const string Folder = "people";

    [Inject] private BindoraContext context = null!;

    private Dictionary<NPCBehaviourType, NPCBehaviourLink> behavioursByType = [];

    /// <summary>
    /// Drops the graphs it reads, so it needs no context to inject services from.
    /// </summary>
    public static void Check(ContentAudit audit) => ReadAll(new(audit.Content, Folder, audit.FaultsOf, context: null));

    public void PostResolved() => behavioursByType = BehaviourGraphReader<NPCBehaviourController>.ReadOrLog(World, Folder, context, ReadAll);

    /// <summary>
    /// Throws KeyNotFoundException for None, and for every type until PostResolved has run.
    /// </summary>
    public NPCBehaviourLink GetBehaviour(NPCBehaviourType type) => behavioursByType[type];

    /// <summary>
    /// Asks for each graph by its enum member's name, so a new or renamed member needs a graph of
    /// that name.
    /// </summary>
    private static Dictionary<NPCBehaviourType, NPCBehaviourLink> ReadAll(BehaviourGraphReader<NPCBehaviourController> reader)
        => Enum.GetValues<NPCBehaviourType>().Where(type => type != NPCBehaviourType.None)
            .ToDictionary(type => type, type => new NPCBehaviourLink(type, reader.Read($"{type}")));
}
