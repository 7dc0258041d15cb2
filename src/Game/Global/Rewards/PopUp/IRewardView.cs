using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.PopUp;

/// <summary>
/// Shows rewards that have been granted: see <see cref="IStorageManager.GiveRewards"/>. Global beans get the menu's pop-up by this type,
/// beans of a mission get the mission's.
/// </summary>
public interface IRewardView : IView
{
    /// <summary>Shows rewards; an empty list opens nothing.</summary>
    void Open(IReadOnlyList<RewardItem> items);

    /// <summary>Shows rewards that the player has just claimed. He need not press anything again: it closes after a moment.</summary>
    void OpenBriefly(IReadOnlyList<RewardItem> items);

    /// <param name="message">Translated; takes the place of the usual title.</param>
    void Open(IReadOnlyList<RewardItem> items, string message);

    /// <summary>Shows a small reward as a message on the HUD; a pop-up does nothing.</summary>
    void OpenQuickReward(RewardItem item) { }
}

/// <summary>The pop-up on the menu's canvas.</summary>
public interface IMenuRewardView : IRewardView;
