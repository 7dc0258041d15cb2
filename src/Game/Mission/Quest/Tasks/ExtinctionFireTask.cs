/*
 * Runs a timed chain of fires, with one burning at a time. SetUpTask fills the list of places and
 * lights the nearest; UpdateProcess then guides the player to the current fire, closes it once it
 * is out, and lights a random one on the following update. A null currentFire is the signal to
 * light the next. The quest timer carries over from fire to fire, and its remainder becomes the
 * score.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Fires;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// Put out one fire after another against the clock: first the nearest, then any of the others. Each gives time by its distance, and what
/// is left in the end is the score.
/// </summary>
internal sealed class ExtinctionFireTask(QuestData data) : AbstractTask(data)
{
    private const string CompleteMsg = "The fire is extinguished";

    /// <summary>
    /// Caps the chain: with eight fires listed, five have to be put out and three are never lit.
    /// </summary>
    private const int MaxFires = 5;

    private const float DistanceToDisableMapMark = 30, DefaultAddTime = 20, DistanceToTimeDivider = 10;

    private static readonly Vector3 HealthBarOffset = new(0, 2, 0), TargetOffset = Vector3.UnitY;

    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private FireManager fireManager = null!;

    private readonly (string Model, QuestPoint At)[] fireTasks = data.List("fireTasks", fire => (fire.Name("spawnPrefab", NameKind.Model), fire.Point("at")));
    /// <summary>
    /// Places not yet lit. Each is taken out when its fire starts, so none burns twice in a run.
    /// </summary>
    private readonly List<(string Model, Standpoint Point)> fireTargetsList = [];
    private FireHittable? currentFire;
    private object?[] progress = [];
    private int firesCompleted;

    public override IEnumerable<string> GetModels(World world) => fireTasks.Select(fire => fire.Model);

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        // The list cannot be empty here, since FinishCurrentFireTask ends the task once as many
        // fires are out as were listed.
        if (currentFire == null) StartNewFireTask(fireTargetsList.IndexOf(World.RandomFor(nameof(Quest)).Pick(fireTargetsList)));
        else if (!currentFire.IsCompleted) UpdateMapMarks(currentFire);
        else FinishCurrentFireTask();
    }

    protected override void SetUpTask()
    {
        fireTargetsList.Clear();
        fireTargetsList.AddRange(fireTasks.Select(fire => (fire.Model, Locate(fire.At))));
        Count(0);
        // Needs at least one entry in fireTasks, because MinBy throws on an empty sequence of
        // value tuples.
        StartNewFireTask(fireTargetsList.Index().MinBy(fire => Vector3.Distance(fire.Item.Point.Position, PlayerPosition)).Index);
    }

    protected override void ClearTask() => ClearStuff();

    private void StartNewFireTask(int index)
    {
        var (model, point) = fireTargetsList[index];
        fireTargetsList.RemoveAt(index);
        // The burnt things stand until the quest is over.
        currentFire = Helpers.CustomPrefabHelper.Spawn(FireHittable.TemplateOf(model), point).Get<FireHittable>();
        fireManager.Add(currentFire);
        gpsManager.SetNewDestination(point.Position, GpsLineType.QuestMark);
        // Adds to the time left instead of replacing it. With 12 seconds left and a fire 50 metres
        // away, the timer is set to 12 + 20 + 5 = 37.
        Helpers.TimerHelper.SetQuestTime(TimeLeft() + DefaultAddTime + Vector3.Distance(point.Position, PlayerPosition) / DistanceToTimeDivider,
            failQuestIfOver: true, isCountdown: true);
    }

    private void UpdateMapMarks(FireHittable fire)
    {
        var (marks, place) = (targetMarkManager, fire.GetInstancePosition());
        // Near the fire, its health bar takes over from the route; farther off, the default target
        // point leads him there.
        if (Vector3.Distance(place, PlayerPosition) < DistanceToDisableMapMark)
        {
            gpsManager.DeleteDestination(GpsLineType.QuestMark);
            marks.SetTarget(TargetMarkType.HealthBarMark, fire.ID, place, HealthBarOffset);
            marks.UpdateHealthBar(fire.ID, fire.CurrentHealth / FireHittable.MaxHealth);
        }
        else marks.UpdateSetDefaultTargetPoint(place + TargetOffset);
    }

    private void FinishCurrentFireTask()
    {
        commonGameUIController.CreateInGameLocalisationMessage(CompleteMsg, MessageType.Experience);
        ClearStuff();
        Count(firesCompleted + 1);
        // Returning with currentFire cleared makes the next update light another fire.
        if (firesCompleted < fireTasks.Length && firesCompleted < MaxFires) return;
        // The time is read before the timer is stopped, and the cast drops fractions: 37.9 seconds
        // score 37.
        Helpers.ScoreHelper.AddScore((int)TimeLeft());
        Helpers.TimerHelper.StopTimer();
        FinishTask();
    }

    private void ClearStuff()
    {
        // ClearTask may come after the last fire has already been cleared, and then there is
        // nothing to do.
        if (currentFire == null) return;
        fireManager.Remove(currentFire);
        gpsManager.DeleteDestination(GpsLineType.QuestMark);
        targetMarkManager.ClearDefaultTarget();
        currentFire = null;
    }

    private void Count(int completed) => progress = [firesCompleted = completed, Math.Min(fireTasks.Length, MaxFires)];

    /// <summary>
    /// Counts a missing timer as 0, which is how the first fire starts from the bare allowance if
    /// none is running.
    /// </summary>
    private float TimeLeft() => Helpers.TimerHelper.GetQuestTimer(out float left) ? left : 0;
}
