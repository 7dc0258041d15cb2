using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public interface IAdsManager : IBean
{
    void ToggleBanner(bool isShown);

    bool IsInterstitialReady();

    void ShowInterstitial(string placement);
}

/// <summary>There is never an advert.</summary>
public sealed class NoAdverts : Component, IAdsManager
{
    public void ToggleBanner(bool isShown) { }

    public bool IsInterstitialReady() => false;

    public void ShowInterstitial(string placement) { }
}
