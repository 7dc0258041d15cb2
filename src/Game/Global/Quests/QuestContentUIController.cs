/*
 * Carries the quest list between the global quest manager and the view: the view reports the line
 * or quest that the player picked, and the answer goes back through the view's update methods. The
 * name of the selected line is the state kept here; it outlives closing, and single quests are
 * looked up in that line. Quest data is asked for again on each call and not stored.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Quests;

public interface IQuestContentUIController : IUIController
{
    void GetQuestLineInfo(string questLine);

    void GetQuestInfo(string questId);

    void StartQuestById(string questID);
}

/// <summary>Fills the quest list. It opens at the line that was selected last.</summary>
public sealed class QuestContentUIController : BaseUIController, IQuestContentUIController
{
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IQuestContentView view = null!;
    [Inject] private IAdsManager adsManager = null!;

    private string currentQuestLine = "";

    public override void OnOpen()
    {
        adsManager.ToggleBanner(false);
        base.OnOpen();
        var lines = globalQuestManager.GetQuestLinesInfo();
        // Without lines the view is left as it is.
        if (lines.Count == 0) return;
        view.UpdateQuestLines(lines);
        GetQuestLineInfo(currentQuestLine == "" ? lines[0].QuestLineName : currentQuestLine);
    }

    public override void OnClose()
    {
        adsManager.ToggleBanner(true);
        base.OnClose();
    }

    public void GetQuestLineInfo(string questLine)
    {
        currentQuestLine = questLine;
        var quests = globalQuestManager.GetQuestsFromQuestLine(questLine);
        // The rows have to be filled before SetContentPanel, which marks the chosen one among
        // them.
        view.UpdateQuests(quests);
        view.SetSelectedQuestLine(questLine);
        // One that he can play goes before an earlier one for which he has to wait.
        view.SetContentPanel(quests.FirstOrDefault(quest => quest.Available && !quest.Completed)
            ?? quests.FirstOrDefault(quest => !globalQuestManager.IsQuestFinished(quest.QuestId)) ?? quests.LastOrDefault());
    }

    public void GetQuestInfo(string questId)
    {
        // A quest outside the selected line is not found, and the panel keeps what it shows.
        if (globalQuestManager.GetQuestsFromQuestLine(currentQuestLine).FirstOrDefault(quest => quest.QuestId == questId) is { } chosen)
            view.SetContentPanel(chosen);
    }

    public void StartQuestById(string questID) => globalQuestManager.PrepareAndStartQuest(questID);
}
