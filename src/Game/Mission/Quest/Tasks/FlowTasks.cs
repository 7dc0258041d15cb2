using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Branches on whether the player owns an item.</summary>
internal sealed class CheckIfItemBoughtTask(QuestData data) : InstantTask(data)
{
    private readonly Key<IInfo> itemName = data.Key<IInfo>("itemName");
    private readonly string taskIfTrueCondition = data.Name("taskIfTrueCondition", NameKind.Step),
        taskIfFalseCondition = data.Name("taskIfFalseCondition", NameKind.Step);
    private bool itemBought;

    public override bool TryGetNextTask(out string next)
    {
        next = itemBought ? taskIfTrueCondition : taskIfFalseCondition;
        return true;
    }

    protected override void Do() => itemBought = QuestReferences.StorageManagerInstance.IsItemBought(itemName.Name);
}

/// <summary>Switches to another game mode and a given position there. The quest has moved on, or is completed, before that.</summary>
internal sealed class RunGameModeTask(QuestData data) : AbstractTask(data)
{
    private readonly string modeType = data.Name("modeType", NameKind.GameMode);
    private readonly Vector3? playerSpawnWorldPosition = data.Has("playerSpawnWorldPosition") ? data.Vector("playerSpawnWorldPosition") : null;
    private readonly float playerSpawnWorldYRotation = data.Number("playerSpawnWorldYRotation", 0);

    protected override void SetUpTask()
    {
        FinishTask();
        var modes = QuestReferences.GameModeManagerInstance;
        if (modes.CurrentGameMode() == modeType) return;
        if (playerSpawnWorldPosition is { } position) modes.PushOverrideSpawnPosition(position, Rotations.Yaw(playerSpawnWorldYRotation));
        QuestReferences.QuestDataAdapter.EnterMode(modeType);
    }
}

/// <summary>Opens a game of the casino, and does not wait for it.</summary>
internal sealed class RunMiniGameTask(QuestData data) : InstantTask(data)
{
    private readonly GambleType gameType = data.Choice("gameType", GambleType.SlotMachine);

    protected override void Do() => QuestReferences.CommonGameUIControllerInstance.OpenGambles(gameType);
}

/// <summary>Waits until the player has left the game of the casino. The quest ends there, unless he has lost several rounds in a row.</summary>
internal sealed class CheckLosingStreakTask(QuestData data) : AbstractTask(data)
{
    private readonly int lostRounds = data.Whole("lostRounds", 3);
    private bool isLosing;

    public override void UpdateProcess()
    {
        if (!QuestReferences.CanvasManager.IsSceneView) return;
        var bets = QuestReferences.BetManager;
        isLosing = bets.LostInARow >= lostRounds;
        if (isLosing) bets.LostInARow = 0;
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
