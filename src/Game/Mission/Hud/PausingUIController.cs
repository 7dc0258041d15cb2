using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>The controller of a pop-up that stops the game and hides the HUD while it is open.</summary>
public abstract class PausingUIController : BaseUIController, ITimeScaleChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    public override void OnOpen()
    {
        base.OnOpen();
        timeScaleManager.Pause(this);
        commonGameView.Close();
    }

    public override void OnClose()
    {
        if (!IsOpened) return;
        base.OnClose();
        commonGameView.Open();
        timeScaleManager.Resume(this);
    }
}
