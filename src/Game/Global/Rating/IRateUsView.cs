using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rating;

public static class RateKeyContainer
{
    public const string RewardCount = "RewardCountForRateUs", NeedShowRateUs = "NeedShowRateUs";
}

/// <summary>Asks for a rating, in a mission.</summary>
public interface IRateUsView : IView
{
    /// <summary>
    /// Called when the reward pop-up of a mission was closed. From the third time on the prompt opens, until the player rates or declines.
    /// </summary>
    void RewardClosed();
}
