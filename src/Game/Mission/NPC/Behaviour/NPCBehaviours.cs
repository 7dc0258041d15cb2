using Halyard.Engine.Content;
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

    public static void Check(ContentAudit audit) => ReadAll(new(audit.Content, Folder, audit.FaultsOf, context: null));

    public void PostResolved()
    {
        var files = new List<Faults>();
        behavioursByType = ReadAll(new(World.Content, Folder, FaultsOf, context));
        foreach (string fault in files.SelectMany(file => file.All)) World.Log.Error(fault);

        Faults FaultsOf(string path)
        {
            files.Add(new("content/" + path));
            return files[^1];
        }
    }

    public NPCBehaviourLink GetBehaviour(NPCBehaviourType type) => behavioursByType[type];

    private static Dictionary<NPCBehaviourType, NPCBehaviourLink> ReadAll(BehaviourGraphReader<NPCBehaviourController> reader)
        => Enum.GetValues<NPCBehaviourType>().Where(type => type != NPCBehaviourType.None)
            .ToDictionary(type => type, type => new NPCBehaviourLink(type, reader.Read($"{type}")));
}
