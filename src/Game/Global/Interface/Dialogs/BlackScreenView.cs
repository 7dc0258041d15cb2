/*
 * Builds and drives the black screen that covers a mission. AddTo puts the controller, the view
 * and the opacity group on one cover object, with the caption below it. The view only sets opacity
 * and text; the controller, injected by its interface, handles the sound.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

public sealed class BlackScreenView : BaseView, IBlackScreenView
{
    [Inject] private IBlackScreenUIController controller = null!;
    private Group background = null!;
    private Label caption = null!;

    public string Caption { set => caption.Text = value; }

    public static BlackScreenView AddTo(SceneObject canvas)
    {
        var cover = canvas.AddBackdrop("BlackScreen", BackdropKind.Veil, thickness: 1).Fill();
        // Switched off before the components are added, so the screen starts hidden and stays so
        // until it is opened.
        cover.Object.IsActive = false;
        cover.Object.Add(new BlackScreenUIController());
        var view = cover.Object.Add(new BlackScreenView());
        view.background = cover.Object.Add(new Group());
        view.caption = cover.Object.AddLabel("Caption", "", Letters.Heading, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.caption).Fill();
        return view;
    }

    public override IUIController? GetCurrentController() => controller;

    public void SetOpacity(float opacity) => background.Opacity = opacity;
}
