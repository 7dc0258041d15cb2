/*
 * Covers the canvas with a waiting text while other code works. Open and OpenWithText both end in
 * the latter, which opens the view and translates the key. It offers no button and ignores the
 * back key, so code has to close it.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Interface.Dialogs;

public sealed class ShopBlackScreenView : BaseView, IShopBlackScreenView
{
    private const string StandardKey = "WAIT KEY";

    [Inject] private ILocalizationManager localizationManager = null!;
    private Label prepareText = null!;

    public static ShopBlackScreenView AddTo(SceneObject canvas)
    {
        var cover = canvas.AddBackdrop("ShopBlackScreen", BackdropKind.Veil, thickness: 0.7f).Fill();
        cover.Object.IsActive = false;
        cover.Object.Add(new FocusScope());
        var view = cover.Object.Add(new ShopBlackScreenView());
        view.prepareText = cover.Object.AddLabel("Text", "", Letters.Heading, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.prepareText).Place(Spot.Middle, 0, 0, 1200, 80);
        return view;
    }

    public override ViewType GetViewType() => ViewType.PopUp;

    /// <summary>
    /// Null selects the standard waiting text, as an empty key does.
    /// </summary>
    public override void Open() => OpenWithText(null);

    public void OpenWithText(string? key)
    {
        // The base method, because Open of this class calls OpenWithText and the two would recurse
        // without end.
        base.Open();
        prepareText.Text = localizationManager.Translate(string.IsNullOrEmpty(key) ? StandardKey : key);
    }

    /// <summary>
    /// Left empty on purpose: the back key must not end the wait.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext) { }
}
