using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Offers;

namespace Halyard.Game.Global.Rewards.PopUp;

/// <summary>Helpers for screens that offer rewarded adverts.</summary>
public static class AdvertOffers
{
    /// <summary>Adds the button that doubles a prize, smaller than the one that takes it. It is hidden until an advert is ready.</summary>
    public static PushButton AddDoubleButton(this SceneObject parent, Action click)
    {
        var button = parent.AddButton("Double", "Double for an advert", click, icon: "play");
        button.Area.Fit();
        button.Object.Get<ButtonLook>().IsSmall = true;
        button.Object.IsActive = false;
        return button;
    }

    /// <summary>Runs an advert, pays its video coins if it was watched to the end, and reports whether it was.</summary>
    public static void RunPaid(this IAdsManager adverts, IVideoCoinsManager coins, string placement, bool ignoreTimer, Action<bool> over)
        => adverts.RunRewardAds(result =>
        {
            if (result == AdsResult.Finished) coins.CompleteAdsViewing();
            over(result == AdsResult.Finished);
        }, placement, ignoreTimer);
}
