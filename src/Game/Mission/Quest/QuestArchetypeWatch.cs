using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Quest.Tasks;

namespace Halyard.Game.Mission.Quest;

/// <summary>Makes sure that the hero is in one of the forms that a quest allows, before it and while it runs.</summary>
internal sealed class QuestArchetypeWatch : ISubBean, ITimeScaleChanger
{
    private const string QuestNeedChangeToAnotherArchetype = "NeedChangeToAnotherArchetypeKey", QuestNeedBuyAnotherArchetype = "NeedBuyAnotherArchetypeKey",
        QuestNeedsForm = "QuestNeedsForm";

    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IYesNoView yesNoView = null!;

    private QuestRecord quest = null!;
    private bool needsDriver;

    public QuestArchetypeWatch() => slowUpdateProc = new(UpdateQuestArchetypes, 1);

    private bool IsAllowed
    {
        get
        {
            var form = slotsManager.GetEquippedArchetype();
            if (quest.AvailableArchetypes.Count > 0) return quest.AvailableArchetypes.Contains(new(form.GetName()));
            return !needsDriver || OnFootTraits.Of(form).HasHandsFree;
        }
    }

    /// <summary>Says what the player has to buy before he can play a quest; empty where he owns a form that it allows.</summary>
    public string DescribeMissing(QuestRecord quest)
    {
        if (FindOwned(quest) != null) return "";
        var wanted = WantedBy(quest).First();
        string need = localizationManager.Translate(new(QuestNeedsForm), [localizationManager.Translate(wanted.TitleKey)]);
        int level = databaseManager.GetInfo<ShopItemInfo>(PackOf(wanted)).LvlRequired;
        return storageManager.Lvl >= level ? need : $"{need}\n{localizationManager.Translate(new("Shop/FromLevel"), [level])}";
    }

    /// <summary>False where the player is being asked; <paramref name="again"/> runs if he changes.</summary>
    public bool CheckQuestArchetypeRequirements(QuestRecord quest, Action again)
    {
        Take(quest);
        if (IsAllowed) return true;
        if (FindOwned(quest) is { } owned)
            Ask(QuestNeedChangeToAnotherArchetype, owned, () =>
            {
                EquipArchetype(owned);
                again();
            }, globalQuestManager.AbortQuestOnStart);
        else
        {
            var wanted = WantedBy(quest).First();
            Ask(QuestNeedBuyAnotherArchetype, wanted, () =>
            {
                canvasManager.OpenGlobalView(GlobalView.Shop, [ShopCategory.Archetypes, PackOf(wanted)]);
                globalQuestManager.AbortQuestOnStart();
            }, globalQuestManager.AbortQuestOnStart);
        }
        return false;
    }

    /// <summary>Called once a frame while the quest runs.</summary>
    public void Watch(QuestRecord quest)
    {
        Take(quest);
        if ((needsDriver || quest.AvailableArchetypes.Count > 0) && canvasManager.IsSceneView && !yesNoView.IsActive()) slowUpdateProc.ProceedOnFixedUpdate();
    }

    private void Take(QuestRecord quest)
    {
        if (this.quest != quest) (this.quest, needsDriver) = (quest, TaskKinds.Has<ISeatTask>(quest.TasksTemplate));
    }

    private void UpdateQuestArchetypes()
    {
        if (IsAllowed) return;
        if (FindOwned(quest) is { } owned) Ask(QuestNeedChangeToAnotherArchetype, owned, () => EquipArchetype(owned), GiveUp);
        else GiveUp();
    }

    private void GiveUp() => questManager.FailCurrentQuest(QuestLoss.GivenUp);

    /// <summary>Forms in which a quest can be played; the first is the one that it is meant for.</summary>
    private IEnumerable<ArchetypeInfo> WantedBy(QuestRecord quest)
        => quest.AvailableArchetypes.DefaultIfEmpty(new(ArchetypeInfo.Default)).Select(databaseManager.GetInfo);

    private ArchetypeInfo? FindOwned(QuestRecord quest)
        => WantedBy(quest).FirstOrDefault(form => form.GetName() == ArchetypeInfo.Default || storageManager.IsItemBought(form.GetName()));

    private static string PackOf(ArchetypeInfo form) => form.Pack.IsNone ? form.GetName() : form.Pack.Name;

    private void EquipArchetype(ArchetypeInfo form)
    {
        slotsManager.UnequipItem(slotsManager.GetEquippedArchetype().GetName());
        slotsManager.EquipItem(PackOf(form));
    }

    private void Ask(string question, ArchetypeInfo form, Action yes, Action no)
    {
        timeScaleManager.Pause(this);
        Action resume = () => timeScaleManager.Resume(this);
        yesNoView.OpenWithSpecificConfig(
            ConfigCreator.CreateConfig("Continue", resume + yes, true, "ABORT", resume + no, false, question, [localizationManager.Translate(form.TitleKey)]));
    }
}
