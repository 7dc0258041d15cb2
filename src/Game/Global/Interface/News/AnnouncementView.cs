using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

/// <summary>The invitation to the arena, on a street banner.</summary>
public sealed class AnnouncementView : BaseView, IAnnouncementView, IBackButtonListener
{
    [Inject] private IAnnouncementUIController controller = null!;
    private SceneObject bonusLabel = null!;

    public static AnnouncementView AddTo(SceneObject canvas)
    {
        var cover = canvas.AddGround("ArenaAnnouncement", GroundKind.Veil).Fill();
        cover.Object.IsActive = false;
        cover.Object.Add(new AnnouncementUiController());
        var view = cover.Object.Add(new AnnouncementView());
        view.Build(cover.Object);
        return view;
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    public void OpenAndShowBonus(bool showBonus)
    {
        Open();
        bonusLabel.IsActive = showBonus;
        Object.FindBelow<Motions>()?.Play("Drop");
    }

    public void BackButtonClicked(bool isSceneContext) => controller.Cancel();

    private void Build(SceneObject cover)
    {
        var banner = cover.AddGround("Banner", GroundKind.Banner).Place(Spot.Upper, 0, 0, 760, 0).Fit(width: false);
        banner.Object.Add(new Stack { Spacing = 24, Padding = new(64, 92, 64, 104) });
        banner.Object.Add(new Motions()).With("Drop", Moves.Dropped);
        banner.Object.AddGap(104).Object.Add(new FlagIcon { Icon = "arena" });
        banner.Object.AddLabel("Title", "Tonight at the Drydock", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        banner.Object.AddLabel("Words", "About the Drydock", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        bonusLabel = banner.Object.AddLabel("Bonus", "First visit pays double", Letters.Lead, Palette.TealDeep, align: TextAlign.Centre, wraps: true).Object;
        banner.Object.AddGap(4);
        var answers = banner.Object.AddLine("Answers", spacing: 40, gather: 0.5f);
        answers.Size = new(0, Metrics.ButtonHeight);
        answers.Object.AddButton("Cancel", "Not tonight", () => controller.Cancel(), isOnCloth: true);
        var go = answers.Object.AddButton("Confirm", "Step in", () => controller.Confirm(), Weight.Main, isOnCloth: true);
        cover.Add(new FocusScope { First = go });
    }
}
