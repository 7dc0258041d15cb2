/*
 * Shows a modal dialog with a product and its price, and passes the yes or no to whoever opened
 * it. AddTo builds the screen and its label, which Show needs; both buttons and the back key end
 * in Decide.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Store;

/// <summary>The local store's checkout, which says plainly that it takes no money.</summary>
public sealed class CheckoutScreen : ModalScreen
{
    [Inject] private ILocalizationManager localizationManager = null!;
    private Label product = null!;
    private Action<bool>? decided;

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("Checkout");
        var screen = cover.Add(new CheckoutScreen());
        banner.AddGap(78).Object.Add(new FlagIcon { Icon = "shop", Colour = Palette.Blue });
        banner.AddLabel("Title", "Trial checkout", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        screen.product = banner.AddLabel("Product", "", Letters.Lead, Palette.Ink, wraps: true, align: TextAlign.Centre);
        banner.AddLabel("About", "About the trial checkout", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        answers.AddButton("Leave", "Back", () => screen.Decide(false), isOnCloth: true);
        cover.Add(new FocusScope { IsModal = true, First = answers.AddButton("Pay", "Take it", () => screen.Decide(true), Weight.Main, isOnCloth: true) });
    }

    public void Show(string nameKey, string price, Action<bool> isConfirmed)
    {
        // Answers a question that is still open with no, so that its caller is not left waiting
        // when the callback is replaced.
        Decide(false);
        decided = isConfirmed;
        product.Text = $"{localizationManager.Translate(nameKey)} · {price}";
        SetShown(true);
        Object.FindBelow<Motions>()!.Play("Drop");
    }

    /// <summary>
    /// The callback is cleared before it is called, so a question is answered at most once and the
    /// callback may open the next one. With none open this only hides the screen.
    /// </summary>
    public void Decide(bool isConfirmed)
    {
        (var told, decided) = (decided, null);
        SetShown(false);
        told?.Invoke(isConfirmed);
    }

    protected override void OnFrame()
    {
        if (WasBackPressed) Decide(false);
    }
}
