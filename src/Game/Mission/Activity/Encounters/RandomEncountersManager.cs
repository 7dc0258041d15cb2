/*
 * Sorts the encounters of the database into groups and drives each group through the frame and
 * physics callbacks. PostResolved builds the groups; until it has run, the loops have nothing to
 * go through. Hits and questions about ids and pedestrians are passed on to the controller that a
 * group runs at the moment, if it has one. Completed quests are reported to every group.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>Runs the groups of encounters side by side, and owns what they spawn.</summary>
[Singleton]
public sealed class RandomEncountersManager : Component, IRandomEncountersManager, IFactReceiverGroup, IHitReceiverManager, IPostResolved
{
    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private EncounterGroup[] groups = [];

    /// <summary>Seconds without a quest that pass between two encounters of a group.</summary>
    public RangedFloat IdleTimeRange { get; init; } = new(90, 180);

    public FactReceiverCollection Receivers { get; } = new();

    /// <summary>Names of the encounters that run now.</summary>
    public string[] Running => [.. groups.Select(group => group.CurrentInfo?.GetName()).OfType<string>()];

    public void PostResolved()
    {
        // GroupBy and Select are lazy. The collection expression runs them once, so each group is
        // created a single time and keeps its state between frames.
        groups =
        [
            .. databaseManager.GetAllInfoByType<BaseRandomEncounterInfo>().GroupBy(info => info.Group)
                .Select(infos => context.InjectDependenciesTo(new EncounterGroup(World, [.. infos], IdleTimeRange, Receivers))),
        ];
        questManager.AddListener<QuestEvent>(quest =>
        {
            if (!quest.IsCompleted) return;
            foreach (var group in groups) group.NoteVictory(quest.QuestId);
        }, EventContextType.Scene);
    }

    /// <summary>Starts one now, in place of whatever its group does.</summary>
    internal void Start(BaseRandomEncounterInfo info) => groups.First(group => group.Has(info)).ActivateEncounter(info);

    public bool NeedSpawnSpecificPedestrian(out Key<NPCInfo> pedestrianName)
    {
        // The first group whose controller wants somebody wins; the later ones are not asked in
        // this call.
        foreach (var group in groups)
            if (group.CurrentController is { } controller && controller.NeedSpawnSpecificPedestrian(out pedestrianName)) return true;
        pedestrianName = default;
        return false;
    }

    public void Hit(HitParams hitParams)
    {
        // Each running controller gets the id and must check for itself whether it is one of its
        // own, as the supply drop does.
        foreach (var group in groups) group.CurrentController?.InteractWithObject(hitParams.OwnerId);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public bool IsContainsParentId(int id)
    {
        // Without a controller the call yields null, which the comparison with true counts as no.
        foreach (var group in groups)
            if (group.CurrentController?.HasObjectWithId(id) == true) return true;
        return false;
    }

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    /// <summary>
    /// Infinitely far from any finite point, so a test against a finite range fails.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => new(float.PositiveInfinity);

    protected override void OnFrame()
    {
        foreach (var group in groups) group.UpdateProcess();
    }

    protected override void OnStep()
    {
        foreach (var group in groups) group.FixedUpdateProcess();
    }
}
