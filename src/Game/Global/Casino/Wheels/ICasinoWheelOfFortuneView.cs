namespace Halyard.Game.Global.Casino.Wheels;

public interface ICasinoWheelOfFortuneView : IWheelOfFortuneView
{
    void SetTimerValue(string value);

    /// <summary>Locks the wheel and shows the time until the next spin.</summary>
    void SetActiveBlockerPanel(bool value);

    /// <summary>Shows the wheel at rest on a prize that was won and not claimed.</summary>
    void ShowWaitingPrize();

    /// <summary>Closes the wheel and leads back to the screen before it.</summary>
    void Leave();
}
