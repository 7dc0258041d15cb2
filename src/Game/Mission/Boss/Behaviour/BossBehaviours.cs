/*
 * Reads the behaviour graphs that the boss records name and hands them out by that name. Check and
 * PostResolved share ReadAll: the one takes the audit's catalogue and no context, the other the
 * database's records and the injected context. Until PostResolved has filled the dictionary, the
 * indexer throws for whatever name it gets.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Mission.Behaviour;

namespace Halyard.Game.Mission.Boss.Behaviour;

/// <summary>The graphs of content/behaviour/bosses, read once for a mission.</summary>
[Singleton]
internal sealed class BossBehaviours : Component, IPostResolved
{
    private const string Folder = "bosses";

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private Dictionary<string, BehaviourGraph<BossBehaviourController>> graphs = [];

    public BehaviourGraph<BossBehaviourController> this[string name] => graphs[name];

    public static void Check(ContentAudit audit) => ReadAll(new(audit.Content, Folder, audit.FaultsOf, context: null), audit.Catalogue.Records.OfType<BossInfo>());

    public void PostResolved()
        => graphs = BehaviourGraphReader<BossBehaviourController>.ReadOrLog(World, Folder, context, reader => ReadAll(reader, databaseManager.GetAllInfoByType<BossInfo>()));

    /// <summary>
    /// Bosses may share a graph: without Distinct, a name met twice would make ToDictionary throw.
    /// </summary>
    private static Dictionary<string, BehaviourGraph<BossBehaviourController>> ReadAll(BehaviourGraphReader<BossBehaviourController> reader, IEnumerable<BossInfo> bosses)
        => bosses.Select(boss => boss.BehaviourGraph).Distinct().ToDictionary(name => name, reader.Read);
}
