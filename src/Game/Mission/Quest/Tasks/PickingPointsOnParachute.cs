/*
 * Puts a ring from the pool at each quest point and scores those the hero comes near on his way
 * down. SetUpTask fills the list of open rings, UpdateProcess takes out the collected ones before
 * it either finishes the task or moves the target mark, and ClearTask hands back the rest.
 * Progress follows from how much that list has shrunk.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Markers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Fall through rings, which score, until the hero is lower than the finish.</summary>
internal sealed class PickingPointsOnParachute(QuestData data) : AbstractTask(data)
{
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private readonly QuestPoint[] itemsPositions = data.Points("itemsPositions");
    private readonly QuestPoint finishPoint = data.Point("finishPoint");
    private readonly string pickingSound = data.Name("pickingSound", NameKind.Sound, SoundType.Reward);
    private readonly float radiusPointDetect = data.Span("radiusPointDetect", 5);
    private readonly int scoreForItem = data.Amount("scoreForItem", 1);
    private readonly List<SceneObject> points = [];
    private object?[] progress = [];
    private float finishHeight;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        // Runs backwards because RemoveAt shifts later rings down; a forward loop would skip the
        // one after a collected ring.
        for (int i = points.Count - 1; i >= 0; i--)
        {
            var position = points[i].Transform.Position;
            if (Vector3.Distance(position, PlayerPosition) > radiusPointDetect) continue;
            poolManager.ReturnToPool(points[i]);
            points.RemoveAt(i);
            Helpers.ScoreHelper.AddScore(scoreForItem);
            soundManager.Play(pickingSound, position, 0);
            Count();
        }
        // Only height counts, so missed rings don't hold up the finish, and a ring reached in this
        // same frame still scores.
        if (PlayerPosition.Y < finishHeight) FinishTask();
        else MarkNextPoint();
    }

    protected override void SetUpTask()
    {
        finishHeight = Locate(finishPoint).Position.Y;
        foreach (var point in itemsPositions) points.Add(poolManager.GetFromPool(QuestMarkers.Ring, Locate(point).Position));
        // Must follow the filling: with 5 rings it gives 0 of 5, before it 5 of 5.
        Count();
    }

    protected override void ClearTask()
    {
        foreach (var point in points) poolManager.ReturnToPool(point);
        points.Clear();
        targetMarkManager.ClearDefaultTarget();
    }

    /// <summary>
    /// Marks the next ring: the highest one below him. From above the rings lie outside of the picture, and one that he has passed is lost.
    /// </summary>
    private void MarkNextPoint()
    {
        Vector3? next = null;
        // Comparing with null yields false, so the negation accepts the first ring below him. With
        // him at 100 and rings at 120, 80 and 60, only 80 is kept.
        foreach (var point in points)
            if (point.Transform.Position is var place && place.Y < PlayerPosition.Y && !(place.Y < next?.Y)) next = place;
        if (next is { } target) targetMarkManager.UpdateSetDefaultTargetPoint(target);
    }

    private void Count() => progress = [itemsPositions.Length - points.Count, itemsPositions.Length];
}
