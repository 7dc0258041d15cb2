using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino.Wheels;

/// <summary>The logic of a wheel. The prize is drawn before the wheel spins; the spin only shows it.</summary>
public interface IWheelOfFortuneManager : IBean
{
    /// <summary>Whether an advert is ready that would add something to the prize.</summary>
    bool IsRewardReady();

    bool IsInterstitialShowed();

    /// <summary>Grants the prize, doubled if the advert is watched to its end.</summary>
    void GetReward(bool doubleReward, string adsPlacement);

    /// <summary>Called when the wheel has stopped.</summary>
    void StopFortuneWheel();

    void StartWheel();
}

public interface IWheelOfFortuneView : IView
{
    void RunWheel();

    void SetItems(WheelItemData[] items);

    /// <param name="id">The index of the prize among the items.</param>
    void Open(int id);

    /// <summary>Number of segments.</summary>
    int GetItemsSize();
}
