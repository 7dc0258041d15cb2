/*
 * Builds the arena invitation and turns its buttons and the back button into calls to the
 * controller. AddTo puts the controller and the view on the same cover and then builds the
 * content, which must be done before OpenAndShowBonus needs the bonus label.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

/// <summary>The invitation to the arena, on a street banner.</summary>
public sealed class AnnouncementView : BannerView, IAnnouncementView
{
    [Inject] private IAnnouncementUIController controller = null!;
    private SceneObject bonusLabel = null!;

    public static AnnouncementView AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("ArenaAnnouncement");
        cover.Add(new AnnouncementUiController());
        var view = cover.Add(new AnnouncementView());
        view.Build(cover, banner);
        return view;
    }

    public override IUIController? GetCurrentController() => controller;

    /// <summary>
    /// The manager passes true as long as no entry to the arena is remembered, so the line about
    /// the first visit goes away after it.
    /// </summary>
    public void OpenAndShowBonus(bool showBonus)
    {
        Open();
        bonusLabel.IsActive = showBonus;
    }

    /// <summary>
    /// Going back is a refusal like any other: it is counted, and ignored during the first moments.
    /// </summary>
    public override void BackButtonClicked(bool isSceneContext) => controller.Cancel();

    private void Build(SceneObject cover, SceneObject banner)
    {
        banner.AddGap(104).Object.Add(new FlagIcon { Icon = "arena" });
        banner.AddLabel("Title", "Tonight at the Drydock", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        banner.AddLabel("Words", "About the Drydock", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        bonusLabel = banner.AddLabel("Bonus", "Arena/FirstVisit", Letters.Lead, Palette.TealDeep, align: TextAlign.Centre, wraps: true).Object;
        var answers = banner.AddAnswers();
        // The controller is looked up when the button is pressed, so it need not be injected yet
        // while Build runs.
        var stay = answers.AddButton("Cancel", "Not tonight", () => controller.Cancel(), isOnCloth: true);
        answers.AddButton("Confirm", "Step in", () => controller.Confirm(), Weight.Main, isOnCloth: true);
        // It comes by itself, so a press that was meant for the menu must not lead to the arena.
        cover.Add(new FocusScope { First = stay });
    }
}
