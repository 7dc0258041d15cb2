using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The screen of a table game.</summary>
public interface ICurrentGambleView : IView
{
    /// <summary>Shows and enables the buttons that the state of the game and the purse allow.</summary>
    void InteractButtons();

    void ShowResult(int prize);

    /// <summary>Lights the lamp of a position in the list of stakes; -1 lights none.</summary>
    void HighlightBets(int index);

    /// <summary>Lights a line of the pay table; -1 lights none.</summary>
    void HighlightCombination(int index);

    void ToggleAdsButton(bool show);
}

/// <summary>Steps through the stakes that the player can afford, for the game that was started last.</summary>
public interface IBetManager : IBean
{
    /// <summary>Rounds that the player has lost at any table since he last won one. Whoever comforts him sets it back.</summary>
    int LostInARow { get; set; }

    void Init(IGamble gamble, int[] bets, ICurrentGambleView view);

    int[] GetBets();

    void ResetBet();

    /// <summary>A stake that the player can't afford resets the bet.</summary>
    void SetCurrentBetByValue(int value);

    int GetCurrentBetValue();

    /// <summary>0 where he can afford none.</summary>
    int GetMaxBetValue();

    /// <summary>After the highest that he can afford comes the lowest; 0 where he can afford none.</summary>
    int GetNextBetValue();
}
