using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.Quest.Dialogs;

public interface IDialogUIController : IUIController
{
    TaskDialogLocalizedReplica? CurrentReplica { get; }

    void ShowDialog(IReadOnlyList<TaskDialogLocalizedReplica> dialog, Action actionAfterFinish);

    void OnContinueClick();

    /// <summary>Tells that the player has completed a line, also one for which the phone still rings.</summary>
    void OnLineCompleted();

    /// <summary>Leaves out the remaining lines; the action after the talk still runs.</summary>
    void OnExitClick();

    /// <summary>Ends a talk without its action.</summary>
    void Dismiss();
}

public sealed class DialogUIController : BaseDialogUIController, IDialogUIController
{
    [Inject] private IDialogView dialogView = null!;
    [Inject] private FightTurns fightTurns = null!;

    private IReadOnlyList<TaskDialogLocalizedReplica> currentDialog = [];
    private int currentReplicaIndex;
    private Action? callback;

    protected override IBaseDialogView View => dialogView;

    public void ShowDialog(IReadOnlyList<TaskDialogLocalizedReplica> dialog, Action actionAfterFinish)
    {
        Dismiss();
        (currentDialog, currentReplicaIndex, callback) = (dialog, 0, actionAfterFinish);
        Begin(dialog);
    }

    public void OnContinueClick()
    {
        if (++currentReplicaIndex < currentDialog.Count) ShowReplica(currentDialog[currentReplicaIndex]);
        else OnExitClick();
    }

    public void OnExitClick()
    {
        var after = callback;
        Dismiss();
        after?.Invoke();
    }

    public override void Dismiss()
    {
        (currentDialog, callback) = ([], null);
        if (CurrentReplica == null) return;
        End();
        fightTurns.BeginAnew();
    }
}
