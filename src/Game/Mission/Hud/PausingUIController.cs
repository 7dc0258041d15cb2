using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>The controller of a pop-up that stops the game and hides the HUD while it is open.</summary>
public abstract class PausingUIController : BaseUIController, ITimeScaleChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    /// <summary>Whether the HUD comes back at the end. Over another pop-up it stays away.</summary>
    private bool hadDisplays;

    public override void OnOpen()
    {
        if (!IsOpened) hadDisplays = commonGameView.IsActive();
        base.OnOpen();
        timeScaleManager.Pause(this);
        commonGameView.Close();
    }

    public override void OnClose()
    {
        if (!IsOpened) return;
        base.OnClose();
        if (hadDisplays) commonGameView.Open();
        timeScaleManager.Resume(this);
    }
}
