/*
 * Builds the video coin pop-up and fills it for the currency that it is opened with. AddTo creates
 * the controls once; OpenWithParameters then sets the texts and keeps the action for the watch
 * button. ShowAdvert can be called repeatedly while the pop-up is open, and changes only the part
 * that depends on the advert.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Offers;

/// <summary>The pop-up that explains video coins, or gems, and offers an advert that pays both.</summary>
public interface IVideoCoinsPanelView : IView
{
    /// <param name="currency">What the player wants: video coins or gems.</param>
    void OpenWithParameters(Action watchAction, string currency);

    /// <summary>Shows the button for an advert, or else why there is none.</summary>
    /// <param name="secondsLeft">Until the next one; 0 if that is not known.</param>
    void ShowAdvert(bool isReady, int secondsLeft);
}

public sealed class VideoCoinsPanelView : BannerView, IVideoCoinsPanelView
{
    [Inject] private ILocalizationManager localizationManager = null!;

    private FlagIcon flag = null!;
    private Label headerText = null!, messageText = null!, waitText = null!;
    private PushButton watchButton = null!, noAdsButton = null!;
    private Action? confirmAction;

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("VideoCoins");
        var view = cover.Add(new VideoCoinsPanelView());
        view.flag = banner.AddGap(104).Object.Add(new FlagIcon());
        view.headerText = banner.AddLabel("Header", "", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        view.messageText = banner.AddLabel("Message", "", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        view.waitText = banner.AddLabel("Wait", "", Letters.Body, Palette.TealDeep, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        answers.AddButton("Leave", "Back", view.Close, isOnCloth: true);
        view.watchButton = answers.AddButton("Watch", "Watch", view.Confirm, Weight.Main, "play", isOnCloth: true);
        view.noAdsButton = answers.AddButton("NoAdvert", "Not yet", icon: "clock", isOnCloth: true);
        // Has no action and stays disabled: it only takes the place of the watch button while no
        // advert is ready.
        view.noAdsButton.IsInteractable = false;
        // Added to the same object as the view, where OpenWithParameters looks it up, and only
        // after the watch button exists.
        cover.Add(new FocusScope { First = view.watchButton });
    }

    public void OpenWithParameters(Action watchAction, string currency)
    {
        // Any currency but gems gets the look and message of video coins, though the header still
        // translates the key it was given.
        bool isGems = currency == CurrencyInfo.Gems;
        confirmAction = watchAction;
        (flag.Icon, flag.Colour) = isGems ? ("gem", Palette.Teal) : ("ticket", Palette.Blue);
        headerText.Text = localizationManager.Translate(currency);
        // Gems combine their general description with a sentence about the advert; video coins
        // have one text for both. The number filled in is the gem payment in either case.
        messageText.Text = isGems ? $"{localizationManager.Translate("About " + currency)} {Say("Gems/Advert", VideoCoinsManager.FreeGems)}"
            : Say("VideoCoins/About", VideoCoinsManager.FreeGems);
        Object.Get<FocusScope>().Last = null;
        Open();
    }

    /// <summary>
    /// Exactly one of the two buttons is visible, and the waiting text goes with the disabled one.
    /// </summary>
    public void ShowAdvert(bool isReady, int secondsLeft)
    {
        (watchButton.Object.IsActive, noAdsButton.Object.IsActive, waitText.Object.IsActive) = (isReady, !isReady, !isReady);
        // With 75 seconds left the text names the time; with 0 it says that there is no advert.
        if (!isReady) waitText.Text = secondsLeft > 0 ? Say("Advert/Next", Durations.Short(secondsLeft)) : localizationManager.Translate("Advert/None");
    }

    private string Say(string key, object value) => localizationManager.Translate(new LocalizationManager.String(key), [value]);

    private void Confirm()
    {
        // Closing comes first, so that a pop-up which the action opens again is not closed
        // straight away.
        Close();
        confirmAction?.Invoke();
    }
}
