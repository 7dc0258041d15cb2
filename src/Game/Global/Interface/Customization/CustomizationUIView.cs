/*
 * Lists the body types as buttons beside a banner with a turning figure, a title and a
 * description. AddTo builds the controls, and PostResolved adds one button for each entry of the
 * controller once injection is done. Focusing or clicking a button calls the controller's
 * SetPersType, which comes back through UpdateView to redraw the banner. The choice is saved only
 * by the select button.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Interface.Customization;

/// <summary>The screen on which the player chooses the hero's body. A figure on the banner shows each choice at once.</summary>
public sealed class CustomizationUIView : BaseView, ICustomizationUIView, IBackButtonListener
{
    /// <summary>
    /// Pairs each button with its entry, to find the button to focus and to mark the chosen one.
    /// </summary>
    private readonly List<(PushButton Button, BodyTypeEntry Entry)> buttons = [];

    [Inject] private ICustomizationUIController controller = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private BodyPreview bodyPreview = null!;
    private ImageVisual figure = null!;
    private PushButton selectButton = null!;
    private SceneObject content = null!;
    private Label typeTitle = null!, typeDescription = null!;
    /// <summary>
    /// Null until the first UpdateView, and kept after closing.
    /// </summary>
    private BodyTypeEntry? shown;

    public static CustomizationUIView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Customization");
        screen.Add(new CustomizationUIController
        {
            IsNeedCustomization = true,
            TypeInfos =
            [
                new(PersType.Default, "friend", "Body 1", "About body 1"), new(PersType.First, "friend", "Body 2", "About body 2"),
                new(PersType.Second, "friend", "Body 3", "About body 3"),
            ],
        });
        var view = screen.Add(new CustomizationUIView());
        // Has to run before PostResolved, which uses the content column and the figure made here.
        view.Build(screen);
        return view;
    }

    public override IUIController? GetCurrentController() => controller;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var entry in controller.TypeInfos)
        {
            var button = content.AddItem(entry.Title, entry.Title, () => Choose(entry), entry.Icon);
            button.FocusChanged += control =>
            {
                // The list may gain focus while the screen is closed; that must not change the
                // choice. Losing focus is ignored too.
                if (control.IsFocused && IsOpened) controller.SetPersType(entry);
            };
            buttons.Add((button, entry));
        }
        figure.Source = bodyPreview.Picture;
        TranslateAll();
        // Title and description are set as translated text, so they have to be set anew for each
        // language.
        localizationManager.AddListener<LanguageChangedEvent>(_ => TranslateAll(), EventContextType.Global);
    }

    public override void Open()
    {
        // Checked before base.Open, so that a screen that is not needed does not open at all.
        if (!controller.CustomizationNeeded())
        {
            controller.OpeningInterruption();
            return;
        }
        base.Open();
        menuToolbarView.Close();
        // Needs an entry in shown that is in the list, for otherwise Find returns an empty pair
        // without a button. The focus handler then sets the same entry once more.
        buttons.Find(button => button.Entry == shown).Button.TakeFocus();
    }

    public override void Close()
    {
        base.Close();
        bodyPreview.Hide();
    }

    /// <summary>Leads back to the menu, since the toolbar, which does so on other screens, is hidden.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenView(GlobalView.Menu);

    /// <summary>
    /// Called by the controller for each pick and by TranslateAll after a change of language. The
    /// second can happen while the screen is closed, so the figure is shown only if it is open;
    /// otherwise it would be rendered unseen.
    /// </summary>
    public void UpdateView(BodyTypeEntry entry)
    {
        shown = entry;
        if (IsOpened) bodyPreview.Show(entry.Type);
        typeTitle.Text = localizationManager.Translate(entry.Title);
        typeDescription.Text = localizationManager.Translate(entry.Description);
        // Entries are records and compare by value, so exactly the buttons with an equal entry are
        // marked.
        foreach (var (button, own) in buttons) button.Object.Get<ItemLook>().IsOpen = own == entry;
    }

    /// <summary>
    /// Moves on to the select button, so that a second press confirms. That button has no focus
    /// handler here, and the choice stays as it is.
    /// </summary>
    private void Choose(BodyTypeEntry entry)
    {
        controller.SetPersType(entry);
        selectButton.TakeFocus();
    }

    private void TranslateAll()
    {
        if (shown != null) UpdateView(shown);
    }

    private void Build(SceneObject screen)
    {
        var column = screen.AddMenuColumn("Who are you?");
        content = column.AddColumn("Types").Place(Spot.UpperLeft, Metrics.Margin, 188, 500, 700).Object;
        // Beside the column, since the hero stands on the right of the picture.
        var banner = screen.AddBackdrop("Banner", BackdropKind.Banner).Place(Spot.UpperLeft, Metrics.Column + 40, 0, 480, 0).Fit(width: false);
        banner.Object.Add(new Stack { Spacing = 20, Padding = new(40, 72, 40, 88) });
        figure = banner.Object.AddGap(BodyPreview.Height).Object.Add(new ImageVisual());
        // Both labels stay empty until UpdateView fills them.
        typeTitle = banner.Object.AddLabel("Title", "", Letters.Heading, Palette.Ink, wraps: true);
        typeDescription = banner.Object.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
        banner.Object.AddGap(12);
        // The lambda reads the controller when clicked; it is not yet injected while Build runs.
        selectButton = banner.Object.AddButton("Select", "That is me", () => controller.OnSelectButtonClick(), Weight.Main, isOnCloth: true);
        screen.AddHints(Hint.Choose, Hint.Back);
        screen.Add(new FocusScope());
    }
}
