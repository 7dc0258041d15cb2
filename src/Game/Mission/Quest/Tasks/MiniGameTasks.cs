/*
 * Starts a mini-game at the place nearest to the quest point and turns its result into the end of
 * the task or the failure of the quest. Updates poll until the hero is at the point, if that is
 * required, and his current actor can launch the game; the launch then happens once per setup.
 * Subclasses choose the kind of game and may add a check before it, a step just before the launch
 * or another callback for the result.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Activity;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Markers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Leads the hero to a mini-game and starts it. Losing it fails the quest.</summary>
internal abstract class MiniGameTask(QuestData data, MiniGameKind kind)
    : PointTask(data, OnFoot, data.Flag("isToUseReachPoint", true) ? QuestMarkers.Walk : null)
{
    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>
    /// The constructor reads the same flag to choose the marker, so both defaults must agree.
    /// </summary>
    private readonly bool isToUseReachPoint = data.Flag("isToUseReachPoint", true);

    protected bool HasBegun { get; private set; }

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (HasBegun || isToUseReachPoint && !IsAtPoint(PlayerPosition)) return;
        if (currentActorProcessor.GetCurrentActor() is not IAvailableToAdditionalActivity player) return;
        // Nearest to the quest point, not to the hero, who may be elsewhere when no reach point is
        // used.
        var (place, parameters) = context.GetBeans<IMiniGamePlaces>().FirstOrDefault(places => places.Kind == kind)?.FindNearest(Point.Position)
            ?? throw new InvalidOperationException($"This location has no place for the game {kind}.");
        if (!player.CanLaunchAdditionalActivity(place, parameters)) return;
        // Stops later updates from launching again; a refused launch returns above and is retried
        // on the next update.
        HasBegun = true;
        // Calls the base version directly, so an override of ClearTask in a subclass would not run
        // here.
        base.ClearTask();
        BeginMiniGame();
        player.LaunchAdditionalActivity(place, parameters);
    }

    public override void FinishMiniGame(bool result, int score) => End(result);

    protected override void SetUpTask()
    {
        // Lets a task that is set up again launch its game again.
        HasBegun = false;
        base.SetUpTask();
    }

    protected virtual void BeginMiniGame() { }

    protected void End(bool isWon)
    {
        if (isWon) FinishTask();
        else FailQuest();
    }
}

internal sealed class ATMHackingTask(QuestData data) : MiniGameTask(data, MiniGameKind.Atm);

internal sealed class JailEscapeTask(QuestData data) : MiniGameTask(data, MiniGameKind.JailEscape)
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>Checks whether he is still in the cell: he may have paid the fine while the quest began, or have begun it anew.</summary>
    public override void UpdateProcess()
    {
        // Once the game has begun, CanBreakOut no longer matters and only the result decides.
        if (HasBegun || currentActorProcessor.GetCurrentActor() is IPrisonerPlayerActor { CanBreakOut: true }) base.UpdateProcess();
        else FailQuest();
    }

    public override void JailEscapeAction(bool isSuccess) => End(isSuccess);
}

internal sealed class TrainerTreadmillTask(QuestData data) : MiniGameTask(data, MiniGameKind.Treadmill)
{
    /// <summary>
    /// Offset from the quest point along the world's axes; the point's rotation is not applied.
    /// </summary>
    private readonly Vector3 clearCenter = data.Vector("clearCenter");
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 2);

    protected override void BeginMiniGame() => Helpers.SpawnCleaner.Clear(Point.Position + clearCenter, clearAreaRadius);
}
