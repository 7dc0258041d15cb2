using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The screen of a table game.</summary>
public interface ICurrentGambleView : IView
{
    /// <summary>Updates which buttons are visible and enabled.</summary>
    void InteractButtons();

    void ShowResult(int prize);

    /// <summary>Highlights a stake by its index; -1 highlights none.</summary>
    void HighlightBets(int index);

    /// <summary>Highlights a row of the pay table; -1 highlights none.</summary>
    void HighlightCombination(int index);

    void ToggleAdsButton(bool show);
}

/// <summary>Selects stakes that the player can afford, for the game that was started last.</summary>
public interface IBetManager : IBean
{
    /// <summary>Number of rounds lost in a row at any table. Whoever comforts the player resets it.</summary>
    int LostInARow { get; set; }

    void Init(IGamble gamble, int[] bets, ICurrentGambleView view);

    int[] GetBets();

    void ResetBet();

    /// <summary>Selects a stake. One that the player can't afford resets the bet.</summary>
    void SetCurrentBetByValue(int value);

    int GetCurrentBetValue();

    /// <summary>The highest affordable stake; 0 where there is none.</summary>
    int GetMaxBetValue();

    /// <summary>The next affordable stake, wrapping around; 0 where there is none.</summary>
    int GetNextBetValue();
}
