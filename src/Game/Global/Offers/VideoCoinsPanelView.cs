using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Offers;

/// <summary>The pop-up that explains video coins.</summary>
public interface IVideoCoinsPanelView : IView
{
    /// <param name="hasRewardAds">Without a ready advert it says so in place of its button.</param>
    void OpenWithParameters(Action watchAction, bool hasRewardAds);
}

public sealed class VideoCoinsPanelView : BannerView, IVideoCoinsPanelView
{
    [Inject] private ILocalizationManager localizationManager = null!;

    private Label messageText = null!;
    private PushButton watchButton = null!, noAdsButton = null!;
    private Action? confirmAction;

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("VideoCoins");
        var view = cover.Add(new VideoCoinsPanelView());
        banner.AddGap(104).Object.Add(new FlagIcon { Icon = "ticket", Colour = Palette.Blue });
        banner.AddLabel("Header", CurrencyInfo.VideoCoins, Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        view.messageText = banner.AddLabel("Message", "", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        answers.AddButton("Leave", "Back", view.Close, isOnCloth: true);
        view.watchButton = answers.AddButton("Watch", "Watch", view.Confirm, Weight.Main, "play", isOnCloth: true);
        view.noAdsButton = answers.AddButton("NoAdvert", "Not yet", icon: "clock", isOnCloth: true);
        view.noAdsButton.IsInteractable = false;
        cover.Add(new FocusScope { First = view.watchButton });
    }

    public void OpenWithParameters(Action watchAction, bool hasRewardAds)
    {
        confirmAction = watchAction;
        messageText.Text = localizationManager.Translate(new("VideoCoins/About"), [VideoCoinsManager.FreeGems]);
        (watchButton.Object.IsActive, noAdsButton.Object.IsActive) = (hasRewardAds, !hasRewardAds);
        Object.Get<FocusScope>().Last = null;
        Open();
    }

    private void Confirm()
    {
        Close();
        confirmAction?.Invoke();
    }
}
