using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Quest.Dialogs;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Shows a talk.</summary>
internal class ShowDialogTask(QuestData data) : StagedTask(data)
{
    /// <summary>Hours between which it is day.</summary>
    private const float Morning = 5, Evening = 19.5f;

    [Inject] private IDialogView dialogView = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    /// <summary>Whether it is left out, since the player has heard it in an earlier try.</summary>
    public bool IsHeard { get; set; }

    /// <summary>Set while the screen is dark; at once where the talk is left out.</summary>
    public override float? Hour { get; } = data.Has("hour") ? data.Number("hour") : null;

    protected IReadOnlyList<TaskDialogLocalizedReplica> TaskReplicas { get; set; } = data.List("lines", line => new TaskDialogLocalizedReplica(line));

    protected override void Begin()
    {
        bool isNightfall = Hour >= Evening && World.Picture.Hour is > Morning and < Evening;
        if (Hour is { } start) World.Picture.Hour = start;
        if (TaskReplicas.Count == 0 || IsHeard)
        {
            FinishTask();
            return;
        }
        if (!canvasManager.IsSceneView) canvasManager.OpenSceneView();
        dialogView.OpenWithDialog(TaskReplicas, AfterDialog, dawns: Hour != null || Helpers.PlayerHelper.HasJustArrived, isNightfall);
    }

    protected override void Finish() => dialogView.Dismiss();

    protected virtual void AfterDialog()
    {
        Helpers.AdsHelper.ShowInterstitial(InterstitialAdsPlacements.DialogQst, force: false);
        FinishTask();
    }
}

/// <summary>Tells the player something while the game goes on.</summary>
internal sealed class RemarkTask(QuestData data) : InstantTask(data)
{
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly string says = data.Name("says", NameKind.Text);

    protected override void Do() => commonGameUIController.CreateInGameLocalisationMessage(says, MessageType.Undefined, "quest");
}

/// <summary>Shows one of its lines, drawn once for a run of the quest.</summary>
internal sealed class ShowRandomDialogTask(QuestData data) : ShowDialogTask(data)
{
    protected override void Begin()
    {
        if (TaskReplicas.Count > 1) TaskReplicas = [World.RandomFor(nameof(Quest)).Pick(TaskReplicas)];
        base.Begin();
    }

    protected override void AfterDialog() => FinishTask();
}
