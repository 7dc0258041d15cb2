/*
 * Keeps the chosen stake of the current game, limits choices to what the player's balance covers,
 * and tells the game's view of each choice. Init must come first, then ResetBet, because Init
 * leaves the previous value and index in place.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Casino.Tables;

public sealed class BetManager : Component, IBetManager
{
    [Inject] private IStorageManager storageManager = null!;

    private IGamble? gamble;
    private ICurrentGambleView? view;
    private int[] bets = [];
    private int currentBetValue, currentBetIndex = -1;

    public int LostInARow { get; set; }

    public void Init(IGamble gamble, int[] bets, ICurrentGambleView view) => (this.gamble, this.bets, this.view) = (gamble, bets, view);

    public int[] GetBets() => bets;

    public void ResetBet() => Choose(0);

    public void SetCurrentBetByValue(int value) => Choose(IsAffordable(value) ? value : 0);

    public int GetCurrentBetValue() => currentBetValue;

    public int GetMaxBetValue() => bets.LastOrDefault(IsAffordable);

    /// <summary>
    /// Searches the stakes after the chosen one, then all from the start: with 10, 50, 100, a
    /// balance of 60 and 50 chosen, it gives 10.
    /// </summary>
    public int GetNextBetValue() => bets.Skip(currentBetIndex + 1).Concat(bets).FirstOrDefault(IsAffordable);

    private bool IsAffordable(int bet) => gamble != null && bet <= storageManager.GetItemCount(gamble.CurrencyType);

    private void Choose(int value)
    {
        (currentBetValue, currentBetIndex) = (value, Array.IndexOf(bets, value));
        view?.InteractButtons();
        view?.HighlightBets(currentBetIndex);
    }
}
