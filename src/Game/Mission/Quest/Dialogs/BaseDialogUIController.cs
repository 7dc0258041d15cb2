using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>The base of talks and of the question before a quest: shows lines, and restores the world afterwards.</summary>
public abstract class BaseDialogUIController : BaseUIController
{
    [Inject] private DialogStage stage = null!;
    [Inject] private IQuestActors actors = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IDefaultView defaultView = null!;

    private IView? lastOpenedContent;

    /// <summary>The line that is shown, if any.</summary>
    public TaskDialogLocalizedReplica? CurrentReplica { get; private set; }

    protected abstract IBaseDialogView View { get; }

    /// <summary>Shows the present line again, since a menu may have covered the dialog.</summary>
    public override void OnOpen()
    {
        base.OnOpen();
        if (CurrentReplica is { } replica) ShowReplica(replica);
    }

    /// <summary>Ends the dialog early: a talk without its action, a question as if it had been declined.</summary>
    public abstract void Dismiss();

    public void OnLineCompleted() => stage.SpeakNow();

    /// <summary>Shows the dialog again if other controls have opened over it, as they do for a hero who is thrown out of his car.</summary>
    internal void StayOnTop()
    {
        if (View.IsActive() || !canvasManager.IsSceneView) return;
        lastOpenedContent = panelManager.GetCurrentOpenedContentView();
        stage.RememberCamera();
        View.Open();
    }

    protected void Begin(IReadOnlyList<TaskDialogLocalizedReplica> dialog)
    {
        stage.Clear();
        lastOpenedContent = panelManager.GetCurrentOpenedContentView();
        stage.Begin(this, dialog);
        CurrentReplica = dialog[0];
        View.Open();
    }

    protected void ShowReplica(TaskDialogLocalizedReplica replica)
    {
        CurrentReplica = replica;
        bool isHero = replica.SpeakerType == DialogSpeakerType.Player;
        string name = isHero ? TaskDialogLocalizedReplica.HeroName : replica.QuestActor != "" ? actors.Get(replica.QuestActor).TitleKey : replica.SpeakerName;
        string line = localizationManager.Translate(new LocalizationManager.String(replica.Replica));
        float delay = View.ShowReplica(name == "" ? "" : localizationManager.Translate(name), line, replica.IsDark);
        bool isThere = stage.Show(replica, line, delay);
        // Nobody needs a portrait beside his own face.
        if (stage.ShowsSpeaker || !isHero && replica.QuestActor == "") View.HidePortrait();
        else if (isHero) View.SetQuestPlayerPortrait();
        else View.SetNPCQuestPortrait(actors.GetModel(replica.QuestActor));
        // Nobody rings up with a title card.
        View.TogglePhoneIcon(!isThere && name != "");
    }

    protected void End()
    {
        CurrentReplica = null;
        View.Close();
        (lastOpenedContent ?? defaultView).Open();
        stage.End();
    }
}
