/*
 * Holds time and sound still under its own name from opening to closing, and has to release both
 * with the same key.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Rewards;

/// <summary>Pauses time and sound while the street wheel is open.</summary>
public sealed class GameWheelOfFortuneUiController : BaseUIController, ITimeScaleChanger, ISoundPauseChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private GameWheelOfFortuneManager manager = null!;

    public override void OnOpen()
    {
        timeScaleManager.Pause(this);
        soundManager.SetPause(this, true);
        base.OnOpen();
    }

    public override void OnClose()
    {
        base.OnClose();
        // The wait for the next offer counts from closing, so time spent at the wheel does not
        // shorten it.
        manager.CloseWheel();
        timeScaleManager.Resume(this);
        soundManager.SetPause(this, false);
    }
}
