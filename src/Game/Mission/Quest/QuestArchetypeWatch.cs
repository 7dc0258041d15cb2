/*
 * Compares the hero's equipped form with what a quest allows, and asks him in a yes/no dialog to
 * change or buy one where it does not fit. CheckQuestArchetypeRequirements does so before the
 * start and answers at once, while Watch drives a slower repeated check during play. Both call
 * Take first, because IsAllowed reads the quest and the flag stored there. Ask pauses time for the
 * question, and either answer resumes it. PostInject has to run before any of this, since it
 * creates the QuestForms that looks up owned forms.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Quest.Tasks;

namespace Halyard.Game.Mission.Quest;

/// <summary>Makes sure that the hero is in one of the forms that a quest allows, before it and while it runs.</summary>
internal sealed class QuestArchetypeWatch : ISubBean, IPostInject, ITimeScaleChanger
{
    private const string QuestNeedChangeToAnotherArchetype = "NeedChangeToAnotherArchetypeKey", QuestNeedBuyAnotherArchetype = "NeedBuyAnotherArchetypeKey";

    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private BindoraContext context = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IYesNoView yesNoView = null!;

    private QuestForms forms = null!;
    private QuestRecord quest = null!;
    /// <summary>
    /// Derived from the tasks of the stored quest, so the two may only change together, as they do
    /// in Take.
    /// </summary>
    private bool needsDriver;

    public QuestArchetypeWatch() => slowUpdateProc = new(UpdateQuestArchetypes, 1);

    private bool IsAllowed
    {
        get
        {
            var form = slotsManager.GetEquippedArchetype();
            // A list of forms decides alone: a listed form passes even if its hands are not free
            // and the quest has a seat task. Only with an empty list does the seat task count.
            if (quest.AvailableArchetypes.Count > 0) return quest.AvailableArchetypes.Contains(new(form.GetName()));
            return !needsDriver || OnFootTraits.Of(form).HasHandsFree;
        }
    }

    public void PostInject() => forms = context.InjectDependenciesTo<QuestForms>();

    /// <summary>Says what the player has to buy before he can play a quest; empty where he owns a form that it allows.</summary>
    public string DescribeMissing(QuestRecord quest) => forms.DescribeMissing(quest);

    /// <summary>False where the player is being asked; <paramref name="again"/> runs if he changes.</summary>
    public bool CheckQuestArchetypeRequirements(QuestRecord quest, Action again)
    {
        Take(quest);
        if (IsAllowed) return true;
        if (forms.FindOwned(quest) is { } owned)
            Ask(QuestNeedChangeToAnotherArchetype, owned, () =>
            {
                EquipArchetype(owned);
                again();
            }, globalQuestManager.AbortQuestOnStart);
        else
        {
            var wanted = forms.MainOf(quest);
            Ask(QuestNeedBuyAnotherArchetype, wanted, () =>
            {
                // The start is aborted as the shop opens and "again" is not called, so a purchase
                // does not lead into the quest by itself.
                canvasManager.OpenGlobalView(GlobalView.Shop, [ShopCategory.Archetypes, QuestForms.PackOf(wanted)]);
                globalQuestManager.AbortQuestOnStart();
            }, globalQuestManager.AbortQuestOnStart);
        }
        return false;
    }

    /// <summary>Called once a frame while the quest runs.</summary>
    public void Watch(QuestRecord quest)
    {
        Take(quest);
        // An open question holds the check back, or the next one would ask again on top of it.
        if ((needsDriver || quest.AvailableArchetypes.Count > 0) && canvasManager.IsSceneView && !yesNoView.IsActive()) slowUpdateProc.ProceedOnFixedUpdate();
    }

    private void Take(QuestRecord quest)
    {
        // Watch comes here every frame, so the task template is searched only when the quest is
        // another one.
        if (this.quest != quest) (this.quest, needsDriver) = (quest, TaskKinds.Has<ISeatTask>(quest.TasksTemplate));
    }

    private void UpdateQuestArchetypes()
    {
        if (IsAllowed) return;
        // No shop is offered in the middle of a quest: without a suitable form of his own, the
        // hero loses it as given up.
        if (forms.FindOwned(quest) is { } owned) Ask(QuestNeedChangeToAnotherArchetype, owned, () => EquipArchetype(owned), GiveUp);
        else GiveUp();
    }

    private void GiveUp() => questManager.FailCurrentQuest(QuestLoss.GivenUp);

    private void EquipArchetype(ArchetypeInfo form)
    {
        // The old form is found by what is equipped now, so it has to come off before the new one
        // goes on.
        slotsManager.UnequipItem(slotsManager.GetEquippedArchetype().GetName());
        slotsManager.EquipItem(QuestForms.PackOf(form));
    }

    private void Ask(string question, ArchetypeInfo form, Action yes, Action no)
    {
        timeScaleManager.Pause(this);
        Action resume = () => timeScaleManager.Resume(this);
        // Combined delegates run from left to right, so time already runs again when the answer is
        // carried out.
        yesNoView.OpenWithSpecificConfig(
            ConfigCreator.CreateConfig("Continue", resume + yes, true, "ABORT", resume + no, false, question, [localizationManager.Translate(form.TitleKey)]));
    }
}
