using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino.Wheels;

/// <summary>The service of a wheel. The prize is chosen before the wheel turns; the turning only shows it.</summary>
public interface IWheelOfFortuneManager : IBean
{
    /// <summary>True if an advert is ready and would add something to the prize.</summary>
    bool IsRewardReady();

    bool IsInterstitialShowed();

    /// <summary>Grants the prize. An advert that is not watched to its end leaves it single.</summary>
    void GetReward(bool doubleReward, string adsPlacement);

    /// <summary>The wheel has come to rest.</summary>
    void StopFortuneWheel();

    void StartWheel();
}

public interface IWheelOfFortuneView : IView
{
    void RunWheel();

    void SetItems(WheelItemData[] items);

    /// <param name="id">The index of the prize among the items.</param>
    void Open(int id);

    /// <summary>How many cells it has.</summary>
    int GetItemsSize();
}
