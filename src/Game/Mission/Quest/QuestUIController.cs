using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Quest;

/// <summary>The black screen between an aborted quest and what comes next. The game is paused behind it.</summary>
public interface IQuestUIController : IBean
{
    /// <param name="caption">Text key of the words on the screen.</param>
    void BeginQuestRestart(QuestRecord quest, string caption);

    void CompleteQuestRestart();
}

public sealed class QuestUIController : Component, IQuestUIController, ITimeScaleChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;

    private IView? controlPanel;

    /// <summary>Whether the displays were open before; in a cell, for one, they are not.</summary>
    private bool hadDisplays;

    public void BeginQuestRestart(QuestRecord quest, string caption)
    {
        (controlPanel, hadDisplays) = (panelManager.GetCurrentOpenedContentView(), commonGameView.IsActive());
        commonGameView.Close();
        blackScreenView.Caption = localizationManager.Translate(caption);
        blackScreenView.SetOpacity(quest.IsUnFailable ? 0 : 1);
        blackScreenView.Open();
        timeScaleManager.Pause(this);
    }

    public void CompleteQuestRestart()
    {
        timeScaleManager.Resume(this);
        blackScreenView.Close();
        blackScreenView.SetOpacity(1);
        if (hadDisplays) commonGameView.Open();
        (controlPanel ?? defaultView).Open();
    }
}
