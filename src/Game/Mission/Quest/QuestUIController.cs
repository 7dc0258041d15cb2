using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Quest;

/// <summary>The black screen between an aborted quest and what comes next. The game is paused behind it.</summary>
public interface IQuestUIController : IBean
{
    void BeginQuestRestart(float opacity);

    void CompleteQuestRestart();
}

public sealed class QuestUIController : Component, IQuestUIController, ITimeScaleChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;

    private IView? controlPanel;

    /// <summary>Whether the displays were open before; in a cell, for one, they are not.</summary>
    private bool hadDisplays;

    public void BeginQuestRestart(float opacity)
    {
        (controlPanel, hadDisplays) = (panelManager.GetCurrentOpenedContentView(), commonGameView.IsActive());
        commonGameView.Close();
        blackScreenView.SetOpacity(opacity);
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
