/*
 * Shows one patch note at a time beside a column of tabs. The controller hands the notes to
 * Refresh on opening, which fits the tabs to them and selects the first. Tabs, focus, swipes and
 * page keys all end in SelectTab, the one place that sets the current index and the page's
 * content. Build must have run before that, since it creates the controls.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Interface.News;

/// <summary>Shows new features one at a time; the player changes the page with tabs, keys or a swipe.</summary>
public sealed class PatchNoteView : BaseView, IPatchNoteView, IPointerTarget, IBackButtonListener
{
    /// <summary>Length of a swipe as a fraction of the screen's width.</summary>
    private const float ScrollShare = 0.1f;

    /// <summary>
    /// Grows but never shrinks, so it can be longer than the list of notes; the tabs left over are
    /// hidden.
    /// </summary>
    private readonly List<PushButton> featureTabs = [];

    [Inject] private IPatchNoteUIController patchNoteUIController = null!;
    [Inject] private IMainUIView mainUiView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private IReadOnlyList<PatchNoteInfo> patchNoteInfos = [];
    private SceneObject tabs = null!;
    private NotePicture picture = null!;
    private Label title = null!, description = null!;
    private PushButton showButton = null!;
    private int currentTabIndex;

    public PointerUse Uses => PointerUse.Drag;

    public static PatchNoteView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("PatchNotes");
        screen.Add(new PatchNoteUIController());
        var view = screen.Add(new PatchNoteView());
        view.Build(screen);
        return view;
    }

    public override IUIController? GetCurrentController() => patchNoteUIController;

    public override void PostResolved()
    {
        base.PostResolved();
        localizationManager.AddListener<LanguageChangedEvent>(_ =>
        {
            // Fetches the notes again in the new language, which also leads back to the first tab.
            // A closed screen needs nothing, since it fetches them on opening.
            if (IsOpened) patchNoteUIController.OnOpen();
        }, EventContextType.Global);
    }

    public void Refresh(IReadOnlyList<PatchNoteInfo> infos)
    {
        patchNoteInfos = infos;
        while (featureTabs.Count < infos.Count)
        {
            // A copy for the handlers below. They would otherwise read the count when they run,
            // and not this tab's place.
            int index = featureTabs.Count;
            var tab = tabs.AddTab($"Tab {index}", "", () => SelectTab(index), style: Letters.Label);
            // Moving the focus along the tabs is enough to turn the page, without a press.
            tab.FocusChanged += control =>
            {
                if (control.IsFocused) SelectTab(index);
            };
            featureTabs.Add(tab);
        }
        for (int i = 0; i < featureTabs.Count; i++)
        {
            // Tabs from an earlier, longer list are hidden and kept for later use.
            featureTabs[i].Object.IsActive = i < infos.Count;
            if (i < infos.Count) featureTabs[i].Caption = infos[i].Caption;
        }
        SelectTab(0);
    }

    /// <summary>
    /// An id that is not in the list, such as one from before the last Announce, leaves the current
    /// page as it is.
    /// </summary>
    public void SelectPatchNote(int id)
    {
        for (int i = 0; i < patchNoteInfos.Count; i++)
        {
            if (patchNoteInfos[i].Id != id) continue;
            featureTabs[i].TakeFocus();
            SelectTab(i);
        }
    }

    /// <summary>Leads back to the menu.</summary>
    public void BackButtonClicked(bool isSceneContext) => mainUiView.Open();

    public void DragEnded(Pointer pointer)
    {
        // Positive for a swipe to the left, which leads to the next page. On a screen 1920 wide, a
        // pull from 1000 to 700 gives 300, more than the 192 needed.
        float pulled = pointer.Start.X - pointer.Position.X;
        if (MathF.Abs(pulled) > World.Interface.Size.X * ScrollShare) Step(pulled > 0 ? 1 : -1);
    }

    private void Step(int by)
    {
        // Without notes the remainder below would divide by zero.
        if (patchNoteInfos.Count == 0) return;
        // Wraps round at both ends. The count is added because a remainder can be negative: with
        // four notes, one step back from 0 gives (0 - 1 + 4) % 4 = 3.
        int index = (currentTabIndex + by + patchNoteInfos.Count) % patchNoteInfos.Count;
        featureTabs[index].TakeFocus();
        SelectTab(index);
    }

    private void SelectTab(int index)
    {
        // Also covers an empty list, for which Refresh still asks for tab 0.
        if (index >= patchNoteInfos.Count) return;
        currentTabIndex = index;
        // Goes through the hidden tabs too, so that none stays marked when it is used again.
        for (int i = 0; i < featureTabs.Count; i++) featureTabs[i].Object.Get<ItemLook>().IsOpen = i == index;
        var note = patchNoteInfos[index];
        (title.Text, description.Text, picture.Picture, picture.Colour) = (note.Title, note.Description, note.ImageAddress, note.ThemeColor);
        // Without a shop item there is nothing to show, so ShowButtonClick is only offered where
        // it has a name to pass on.
        showButton.Object.IsActive = note.ShopItemName.Length > 0;
    }

    private void ShowButtonClick() => patchNoteUIController.ShowButtonClicked(patchNoteInfos[currentTabIndex].ShopItemName);

    private void Build(SceneObject screen)
    {
        var (column, sheet) = screen.AddReadingScreen("What is new", 1060);
        tabs = column.AddColumn("Tabs").Place(Spot.UpperLeft, Metrics.Margin, 188, 500, 700).Object;
        picture = sheet.AddArea("Picture").FillAcross(0, 500).Object.Add(new NotePicture());
        var words = sheet.AddColumn("Words", spacing: 20).Fill(56, 540, 56, 56);
        title = words.Object.AddLabel("Title", "", Letters.Heading, Palette.Ink, wraps: true);
        description = words.Object.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
        showButton = sheet.AddButton("Show", "Show me", ShowButtonClick, Weight.Main, isOnCloth: true);
        Sewing.AreaOf(showButton).Place(Spot.LowerRight, 72, 40, 300, Metrics.ButtonHeight);
        // The hint gets Step itself, so paging this way wraps round just as a swipe does.
        screen.AddHints(Hint.Pages(Step), Hint.Back);
        screen.Add(new FocusScope());
    }
}
