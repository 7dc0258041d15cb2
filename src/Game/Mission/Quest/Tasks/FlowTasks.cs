using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Branches on whether the player owns an item.</summary>
internal sealed class CheckIfItemBoughtTask(QuestData data) : InstantTask(data)
{
    [Inject] private IStorageManager storageManager = null!;

    private readonly Key<IInfo> itemName = data.Key<IInfo>("itemName");
    private readonly string taskIfTrueCondition = data.Name("taskIfTrueCondition", NameKind.Step),
        taskIfFalseCondition = data.Name("taskIfFalseCondition", NameKind.Step);
    private bool itemBought;

    public override bool TryGetNextTask(out string next)
    {
        next = itemBought ? taskIfTrueCondition : taskIfFalseCondition;
        return true;
    }

    protected override void Do() => itemBought = storageManager.IsItemBought(itemName.Name);
}

/// <summary>Switches to another game mode and a given position there. The quest has moved on, or is completed, before that.</summary>
internal sealed class RunGameModeTask(QuestData data) : AbstractTask(data)
{
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IGameModeManager gameModeManager = null!;

    private readonly string modeType = data.Name("modeType", NameKind.GameMode);
    private readonly Vector3? playerSpawnWorldPosition = data.Has("playerSpawnWorldPosition") ? data.Vector("playerSpawnWorldPosition") : null;
    private readonly float playerSpawnWorldYRotation = data.Number("playerSpawnWorldYRotation", 0);

    protected override void SetUpTask()
    {
        FinishTask();
        if (gameModeManager.CurrentGameMode() == modeType) return;
        if (playerSpawnWorldPosition is { } position) gameModeManager.PushOverrideSpawnPosition(position, Rotations.Yaw(playerSpawnWorldYRotation));
        questDataAdapter.EnterMode(modeType);
    }
}

/// <summary>Opens a game of the casino, and does not wait for it.</summary>
internal sealed class RunMiniGameTask(QuestData data) : InstantTask(data)
{
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly GambleType gameType = data.Choice("gameType", GambleType.SlotMachine);

    /// <summary>The game that a quest opens; null for one that opens none.</summary>
    public static GambleType? GameOf(QuestData quest)
        => quest.List("tasks", task => task.Value.Text("task", "") == nameof(RunMiniGameTask) ? new RunMiniGameTask(task) : null)
            .FirstOrDefault(task => task != null)?.gameType;

    protected override void Do() => commonGameUIController.OpenGambles(gameType);
}

/// <summary>Waits until the player has left the game of the casino. The quest ends there, unless he has lost several rounds in a row.</summary>
internal sealed class CheckLosingStreakTask(QuestData data) : AbstractTask(data)
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IBetManager betManager = null!;

    private readonly int lostRounds = data.Whole("lostRounds", 3);
    private bool isLosing;

    public override void UpdateProcess()
    {
        if (!canvasManager.IsSceneView) return;
        isLosing = betManager.LostInARow >= lostRounds;
        if (isLosing) betManager.LostInARow = 0;
        FinishTask();
    }

    public override bool TryGetNextTask(out string next)
    {
        if (isLosing) return base.TryGetNextTask(out next);
        next = TaskKinds.End;
        return true;
    }
}

/// <summary>Waits until the hero, in his vehicle shape, is steered or driven.</summary>
internal sealed class AnyAxisInteractedTask(QuestData data) : AbstractTask(data)
{
    public override void InteractAxisAction() => FinishTask();
}
