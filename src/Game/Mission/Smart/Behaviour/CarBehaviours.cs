/*
 * Reads a behaviour graph for each CarBehaviourType and hands it out by type. ReadAll does the
 * reading both for a mission, through PostResolved, and for the content audit, through Check.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Mission.Behaviour;

namespace Halyard.Game.Mission.Smart.Behaviour;

/// <summary>The graphs of content/behaviour/cars, read once for a mission.</summary>
[Singleton]
internal sealed class CarBehaviours : Component, IPostResolved
{
    private const string Folder = "cars";

    [Inject] private BindoraContext context = null!;
    private Dictionary<CarBehaviourType, BehaviourGraph<CarBehaviourController>> graphs = [];

    /// <summary>
    /// Throws KeyNotFoundException for a type without an entry, as for all of them before
    /// PostResolved.
    /// </summary>
    public BehaviourGraph<CarBehaviourController> this[CarBehaviourType type] => graphs[type];

    public static void Check(ContentAudit audit) => ReadAll(new(audit.Content, Folder, audit.FaultsOf, context: null));

    public void PostResolved() => graphs = BehaviourGraphReader<CarBehaviourController>.ReadOrLog(World, Folder, context, ReadAll);

    /// <summary>
    /// Enum names serve as graph names, so renaming a value changes what is read; None asks for
    /// "None".
    /// </summary>
    private static Dictionary<CarBehaviourType, BehaviourGraph<CarBehaviourController>> ReadAll(BehaviourGraphReader<CarBehaviourController> reader)
        => Enum.GetValues<CarBehaviourType>().ToDictionary(type => type, type => reader.Read($"{type}"));
}
