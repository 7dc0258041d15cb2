using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Quests;

/// <summary>Knows which forms of the hero a quest allows, and which of them the player owns.</summary>
internal sealed class QuestForms : ISubBean
{
    private const string QuestNeedsForm = "QuestNeedsForm", FromLevel = "Shop/FromLevel";

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>Finds a form that the quest allows; null where the player has to buy one first.</summary>
    public ArchetypeInfo? FindOwned(QuestRecord quest)
        => WantedBy(quest).FirstOrDefault(form => form.GetName() == ArchetypeInfo.Default || storageManager.IsItemBought(form.GetName()));

    /// <summary>The form that a quest is meant for.</summary>
    public ArchetypeInfo MainOf(QuestRecord quest) => WantedBy(quest).First();

    /// <summary>Name of what the shop sells a form in.</summary>
    public static string PackOf(ArchetypeInfo form) => form.Pack.IsNone ? form.GetName() : form.Pack.Name;

    /// <summary>Says what the player has to buy before he can play a quest; empty where he owns a form that it allows.</summary>
    public string DescribeMissing(QuestRecord quest)
    {
        if (FindOwned(quest) != null) return "";
        var wanted = MainOf(quest);
        string need = localizationManager.Translate(new(QuestNeedsForm), [localizationManager.Translate(wanted.TitleKey)]);
        int level = databaseManager.GetInfo<ShopItemInfo>(PackOf(wanted)).LvlRequired;
        return storageManager.Lvl >= level ? need : $"{need}\n{localizationManager.Translate(new(FromLevel), [level])}";
    }

    private IEnumerable<ArchetypeInfo> WantedBy(QuestRecord quest)
        => quest.AvailableArchetypes.DefaultIfEmpty(new(ArchetypeInfo.Default)).Select(databaseManager.GetInfo);
}
