/*
 * Runs fights against waves of enemies for a quest and keeps the best wave count. NpcGeneratorTask
 * sets up the generator, follows NpcDied events through Count, and calls WaveIsOver from
 * UpdateProcess once the count is zero. ArenaWaveGeneratorTask then works through a queue until it
 * is empty, while NpcWaveGeneratorTask goes round its list without end. Both call the base
 * SetUpTask before they start a wave, and Uninstall undoes that set-up. KillArenaBossTask stands
 * apart and shares only the arena helper.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.NPC.Generators;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A fight against several waves, with a notice that counts the remaining enemies.</summary>
internal abstract class NpcGeneratorTask(QuestData data) : AbstractTask(data)
{
    protected const int WaveScore = 5;

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private INpcGeneratorManager npcGeneratorManager = null!;

    private readonly Key<SpawnData>[] waves = data.Keys<SpawnData>("waves");
    private readonly QuestPoint[] spawnPoints = data.Points("spawnPoints");

    /// <summary>How many may fight at once.</summary>
    private readonly int maxNpcCount = data.Whole("maxNpcCount", 20);

    private GameNotification notice = new(Palette.Red, "enemy", default) { Priority = GameNotificationPriority.Major };
    /// <summary>
    /// The first holds the generator's limit from before SetUpTask, so that Uninstall can restore
    /// it.
    /// </summary>
    private int oldMaxNpcCount, npcsLeftInCurrentWave;
    private bool isRunning;

    protected SpawnData[] Waves => [.. waves.Select(databaseManager.GetInfo)];

    private INpcGeneratorManager Generator => npcGeneratorManager;

    public override void PlayerWasDie() { }

    public override void UpdateProcess()
    {
        // Count only notes the number, so the next wave starts here and not inside the event. An
        // override of WaveIsOver must start a wave or stop further calls, or it runs again on the
        // next update.
        if (isRunning && npcsLeftInCurrentWave == 0) WaveIsOver();
    }

    protected override void SetUpTask()
    {
        isRunning = true;
        (oldMaxNpcCount, Generator.MaxNpcCount) = (Generator.MaxNpcCount, maxNpcCount);
        Generator.SetSpawnPosition([.. spawnPoints.Select(Locate)]);
        Generator.AddListener<NpcDied>(Count, EventContextType.Scene);
        Generator.Activate();
    }

    protected override void ClearTask() => Uninstall();

    /// <summary>Called when all of a wave have come and are beaten.</summary>
    protected abstract void WaveIsOver();

    protected void StartWave(SpawnData wave, int number, string nameKey, string descriptionKey)
    {
        (notice.LocalName, notice.LocalText) = (new(nameKey, [number]), new(descriptionKey));
        Generator.SetGenerator(wave);
        // Starts the count at the full size, replacing the zero of the wave before, which would
        // otherwise end this one on the next update. The texts are set first because Count sends
        // the notice out.
        Count(new(Generator.GetMaxNPCsInGenerator(), Generator.GetMaxNPCsInGenerator()));
    }

    /// <summary>Sends all away who are left.</summary>
    protected void Uninstall()
    {
        // Makes a second call harmless: PlayerResurrect may already have cleaned up before
        // ClearTask does, and the old limit must be restored only once.
        if (!isRunning) return;
        isRunning = false;
        // Detached before the clearing, so that no event raised by it can reach Count and update
        // the notice.
        Generator.RemoveListener<NpcDied>(Count, EventContextType.Scene);
        Generator.ClearAllGeneratedNpc();
        Generator.Deactivate();
        Generator.MaxNpcCount = oldMaxNpcCount;
        gameNotificationsManager.RemoveGameNotification(notice.Id);
        notice.Id = GameNotification.NoId;
    }

    protected void SaveRecord(int waves)
    {
        // Both kinds of wave task share this record, and only a higher count replaces it: after 7,
        // a run of 7 or 5 writes nothing.
        if (preferenceManager.LoadValue(Arena.RecordKey, 0) < waves) preferenceManager.SaveValue(Arena.RecordKey, waves);
    }

    private void Count(NpcGeneratorEventParameters wave)
    {
        npcsLeftInCurrentWave = wave.CurrentCountNpcs;
        notice.ProgressText = new("TaskProgressKey", [wave.CurrentCountNpcs, wave.MaxNpcs]);
        (notice.ViewParams.Slider.Enabled, notice.ViewParams.Slider.Value, notice.ViewParams.Slider.MaxValue) = (true, wave.CurrentCountNpcs, wave.MaxNpcs);
        notice.Id = gameNotificationsManager.UpdateNotificationParameters(notice);
    }
}

/// <summary>A run in the arena: each wave once, or a single one of them. The hero's defeat ends the run, which is then rated.</summary>
internal sealed class ArenaWaveGeneratorTask(QuestData data) : NpcGeneratorTask(data)
{
    /// <summary>Seconds after the last blow in which the last of them falls, before anything covers it.</summary>
    private const double LastBlowSeconds = 1.5;

    private enum WaveMode { SingleRandom = 0, AllInSeries = 1 }

    private readonly WaveMode mode = data.Choice("mode", WaveMode.AllInSeries);
    private readonly Queue<SpawnData> left = [];
    /// <summary>
    /// Clock time that must pass before the task finishes, set when the queue runs empty: a last
    /// wave beaten at 100 gives 101.5.
    /// </summary>
    private double end;

    /// <summary>
    /// Stops the fight without finishing the task. While waves are left, UpdateProcess then does
    /// nothing, because isRunning is false.
    /// </summary>
    public override void PlayerResurrect() => Uninstall();

    public override void UpdateProcess()
    {
        // An empty queue means that the last wave is beaten. Skipping the base call then keeps
        // WaveIsOver from running again, as the count is still zero.
        if (left.Count > 0) base.UpdateProcess();
        else if (World.Clock.Now > end) FinishTask();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        Helpers.ArenaHelper.BeginRun();
        left.Clear();
        foreach (var wave in mode == WaveMode.SingleRandom ? [World.RandomFor(nameof(Quest)).Pick(Waves)] : Waves) left.Enqueue(wave);
        NextWave();
    }

    protected override void WaveIsOver()
    {
        // A wave stays at the head of the queue while it is fought and leaves it only here, once
        // beaten.
        Helpers.ArenaHelper.IncreaseWaveCompleteCount(left.Dequeue());
        if (left.Count > 0)
        {
            NextWave();
            return;
        }
        SaveRecord(Helpers.ArenaHelper.GetCompletedWavesCount());
        Helpers.ScoreHelper.AddScore(WaveScore);
        end = World.Clock.Now + LastBlowSeconds;
    }

    private void NextWave()
    {
        // Needs a filled queue, since Peek throws on an empty one. With two waves completed, the
        // title shows 3.
        StartWave(left.Peek(), Helpers.ArenaHelper.GetCompletedWavesCount() + 1, "ArenaWaveNameKey", "ArenaWaveDescKey");
        Helpers.ArenaHelper.AnnounceWave();
    }
}

/// <summary>Endless waves, each stronger than the last, until the hero is beaten. Then the quest goes on.</summary>
internal sealed class NpcWaveGeneratorTask(QuestData data) : NpcGeneratorTask(data)
{
    [Inject] private INpcGeneratorManager npcGeneratorManager = null!;

    private Wave Wave => npcGeneratorManager.Wave;

    public override void PlayerResurrect() => FinishTask();

    protected override void SetUpTask()
    {
        base.SetUpTask();
        Wave.Reset();
        NextWave();
    }

    protected override void WaveIsOver()
    {
        // Must come before SaveRecord, which reads the value that this call advances. If the new
        // wave's title shows 5, the record is offered 4.
        NextWave();
        SaveRecord(Wave.Value);
        Helpers.ScoreHelper.AddScore(WaveScore);
    }

    private void NextWave()
    {
        Wave.Next();
        // The remainder starts the list over: with three waves, a value of 4 picks index 1 and
        // shows 5. The list must not be empty, or the remainder throws.
        StartWave(Waves[Wave.Value % Waves.Length], Wave.Value + 1, "NpcWaveNameKey", "NpcWaveDescKey");
    }
}

/// <summary>The boss after the waves: whoever is beaten by him has still finished his run.</summary>
internal sealed class KillArenaBossTask(QuestData data) : KillBossTask(data)
{
    public override void PlayerWasDie() { }

    public override void PlayerResurrect() { }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        Helpers.ArenaHelper.BeginRun();
    }
}
