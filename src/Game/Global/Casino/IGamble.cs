using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Casino;

public enum GambleType { SlotMachine = 0, BlackJack = 1, Poker = 2, WheelOfFortune = 3, DicesPoker = 4 }

/// <summary>One game of the casino.</summary>
public interface IGamble : IBean
{
    /// <summary>The currency of stakes and prizes; empty for a free game.</summary>
    string CurrencyType { get; }

    /// <summary>Time until it can be played again.</summary>
    TimeSpan Wait => TimeSpan.Zero;

    /// <param name="startedFromGamblesView">Leaving the game then leads back to the casino's menu, else to the mission.</param>
    void StartGambling(bool startedFromGamblesView);

    /// <summary>Pays the last prize once more after a rewarded advert.</summary>
    void DoubleRewardClick();

    GambleType GetGambleType();

    bool GetStartFromGambleParameter();

    void SetStartFromGambleParameter(bool status);
}

public static class Gambles
{
    public static string TitleKey(this GambleType type) => $"Gamble/{type}";

    /// <summary>Leads back to the screen from which the casino was opened.</summary>
    public static void Return(this IGamble gamble, IGamblesView gamblesView, ICanvasManager canvasManager)
    {
        if (gamble.GetStartFromGambleParameter()) gamblesView.Open();
        else canvasManager.OpenSceneView();
        gamble.SetStartFromGambleParameter(false);
    }
}
