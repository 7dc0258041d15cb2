/*
 * Builds the options screen, a column of tabs beside a sheet with one open page, and ties it to
 * focus, language and saving. AddTo builds the pages first; PostResolved then adds the language
 * buttons to a list that Build has made. Open refreshes the rows and focuses the first tab,
 * OnFrame lets the description and the hints follow the focus, and Close saves. The handlers share
 * openPage, which ControlTabs alone sets.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The options screen. Each change is applied at once.</summary>
public sealed class OptionsUIView : BaseView, IOptionsUIView
{
    /// <summary>
    /// In the order of the AddPage calls, which MoveTab follows. Open relies on at least one page.
    /// </summary>
    private readonly List<OptionsPage> pages = [];
    private readonly List<(PushButton Button, LanguageType Language)> languages = [];

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    private SceneObject languageList = null!;
    private Label description = null!;
    /// <summary>
    /// The control whose description is showing. Null makes OnFrame describe the focused one anew.
    /// </summary>
    private Control? described;
    /// <summary>
    /// Null until the first ControlTabs, which Open sees to.
    /// </summary>
    private OptionsPage? openPage;
    private LocalizedHints hints = null!;

    /// <summary>The hints for settings, and for the list of keys, where there is nothing to choose.</summary>
    private Hint[] choosing = [], reading = [];

    public static OptionsUIView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Options");
        var view = screen.Add(new OptionsUIView());
        view.Build(screen);
        return view;
    }

    public override void PostResolved()
    {
        base.PostResolved();
        // By their own letters: Latin ones first, each script by its alphabet.
        foreach (var language in localizationManager.GetAvailableLanguages().OrderBy(localizationManager.GetLanguageName, StringComparer.Ordinal))
        {
            // The caption stays empty until Open calls NameLanguages.
            var button = languageList.AddButton(language.ToString(), "", () => localizationManager.ChangeLanguage(language), isOnCloth: true);
            languages.Add((button, language));
        }
    }

    public override void Open()
    {
        base.Open();
        // The rows don't watch their settings, so they are brought in line at each opening.
        foreach (var page in pages) page.Refresh();
        NameLanguages();
        ShowLanguage();
        // Build closes no page, so this leaves just one open; at the first opening openPage is
        // still null. The first tab then takes the focus, and its FocusChanged handler opens the
        // first page.
        ControlTabs(openPage ?? pages[0]);
        pages[0].Tab.TakeFocus();
        // Heard only while the screen is open. A change of language in between shows at the next
        // Open, which refreshes the same things.
        localizationManager.AddListener<LanguageChangedEvent>(LanguageChanged, EventContextType.Global);
    }

    public override void Close()
    {
        base.Close();
        preferenceManager.EmergencySave();
        localizationManager.RemoveListener<LanguageChangedEvent>(LanguageChanged, EventContextType.Global);
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        // Without a focused control the last description stays. With the same one as before there
        // is nothing to do.
        if (World.Interface.Focus.Current is not { } focused || focused == described) return;
        Describe(focused);
        var fitting = focused is ScrollKeys ? reading : choosing;
        // Set only on a change between the two sets, so a step from row to row leaves the hints
        // alone.
        if (hints.Hints != fitting) hints.Hints = fitting;
    }

    private void ControlTabs(OptionsPage page)
    {
        openPage = page;
        foreach (var known in pages) known.SetOpen(known == page);
    }

    private void MoveTab(int by)
    {
        // Wraps round at both ends. With five pages, one back from the first is (0 - 1 + 5) % 5 =
        // 4, and one on from the last is (4 + 1 + 5) % 5 = 0. Without adding the count, the first
        // case would give -1, as % keeps the sign in C#.
        int index = (pages.IndexOf(openPage!) + by + pages.Count) % pages.Count;
        ControlTabs(pages[index]);
        (pages[index].List ?? pages[index].Tab).TakeFocus();
    }

    private void Describe(Control control)
    {
        described = control;
        // Tabs and language buttons have no description in the page, so for them the line turns
        // empty.
        description.Text = openPage?.Describe(control) ?? "";
    }

    private void LanguageChanged(LanguageChangedEventParameters parameters)
    {
        // The refreshers also translate words, such as those of the toggles, so a new language
        // needs them as well as a new value does.
        foreach (var page in pages) page.Refresh();
        // The focus hasn't moved, so OnFrame would otherwise keep the description in the old
        // language.
        described = null;
        ShowLanguage();
    }

    /// <summary>Names the languages. One whose letters this machine lacks is named in English, and can't be chosen.</summary>
    private void NameLanguages()
    {
        foreach (var (button, language) in languages)
        {
            string name = localizationManager.GetLanguageName(language);
            // Many who speak Malay look for it in Latin letters.
            button.Caption = language == LanguageType.Ms && localizationManager.CanShow(language) ? $"Melayu {name}" : name;
            button.IsInteractable = localizationManager.CanShow(language);
        }
    }

    private void ShowLanguage()
    {
        foreach (var (button, language) in languages)
            button.Object.Get<ButtonLook>().Weight = language == localizationManager.GetCurrentLanguageType() ? Weight.Main : Weight.Plain;
    }

    private void Build(SceneObject screen)
    {
        var (column, sheet) = screen.AddReadingScreen("Options", 1060);
        var tabs = column.AddColumn("Tabs").Place(Spot.UpperLeft, Metrics.Margin, 188, 520, 700).Hoisted();

        description = sheet.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet);
        Sewing.AreaOf(description).Place(Spot.LowerLeft, 56, 16, 948, 56);

        BuildGame(AddPage(tabs.Object, sheet, "Game", "flag"));
        // Added here to be the second tab, but filled further down, because PictureOptions
        // requires the wait banner, which is made after the pages.
        var picturePage = AddPage(tabs.Object, sheet, "Picture", "screen");
        screen.Add(new SoundOptions()).Build(AddPage(tabs.Object, sheet, "Sound", "sound"));
        screen.Add(new ControlOptions()).Build(AddPage(tabs.Object, sheet, "Controls", "gamepad"));
        // KeysPage brings its own rows, so no options component fills this page.
        AddPage(tabs.Object, KeysPage.AddTo(sheet), "Keys", "list").LeadDown();

        var wait = sheet.AddBackdrop("WaitBanner", BackdropKind.Plate).Place(Spot.Middle, 0, 0, 520, 120);
        var words = wait.Object.AddLabel("Words", "WAIT KEY", Letters.Label, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(words).Fill(24, 0, 24, 0);
        screen.Add(new PictureOptions { WaitBanner = wait.Object }).Build(picturePage);

        choosing = [Hint.Pages(MoveTab), Hint.Choose, Hint.Back];
        // Shares the hint for changing pages, so MoveTab works from both sets.
        reading = [choosing[0], new(InterfaceKey.Up, "Scroll") { Other = InterfaceKey.Down }, Hint.Back];
        hints = screen.AddHints(choosing).Object.Get<LocalizedHints>();
        screen.Add(new FocusScope { First = pages[0].Tab });
    }

    private OptionsPage AddPage(SceneObject tabs, SceneObject sheet, string key, string icon)
    {
        // For the keys, the object passed as the sheet is already the page. For other pages a new
        // column is put on the real sheet.
        bool isBuilt = sheet.Name == "KeysPage";
        var content = isBuilt ? sheet : sheet.AddColumn(key + "Page").Fill(24, 24, 24, 96).Hoisted().Object;
        return AddPage(tabs.AddTab(key + "Tab", key, icon: icon, height: 84), content);
    }

    private OptionsPage AddPage(PushButton tab, SceneObject content)
    {
        // The lambda reads the field only when a text is wanted, so the page can be made before
        // the manager is injected.
        var page = new OptionsPage(tab, content, key => localizationManager.Translate(key));
        // A click opens the page and goes on to its first usable row, while focus alone only opens
        // it.
        tab.Click += () =>
        {
            ControlTabs(page);
            page.FirstRow?.TakeFocus();
        };
        // Looked up at the key press: the rows are added after this, and which of them is usable
        // can change.
        tab.LeadRight(() => page.FirstRow);
        tab.FocusChanged += control =>
        {
            // Going along the column opens each page on the way. A tab that loses the focus is
            // ignored, so its page stays open while the player is in the rows.
            if (control.IsFocused) ControlTabs(page);
        };
        pages.Add(page);
        return page;
    }

    private void BuildGame(OptionsPage page)
    {
        // Counts as on until the player has saved a choice.
        var toggle = page.AddRow("Use kits by yourself", "About AutoUseConsumables", new Toggle(),
            row => row.IsOn = preferenceManager.LoadValue(OptionsKeysContainer.AutoUseConsumables, true));
        toggle.Changed += on => preferenceManager.SaveValue(OptionsKeysContainer.AutoUseConsumables, on);
        var place = page.Content.AddGap(600).Object;
        Sewing.AreaOf(place.AddLabel("LanguagesHead", "Language", Letters.Lead, Palette.Ink)).Place(Spot.UpperLeft, 32, 32, 900, 44);
        // Only the empty area is made here. PostResolved fills it, once the available languages
        // can be asked for.
        languageList = place.AddArea("Languages").Fill(32, 92, 32, 0).Object;
        // Three cells and two gaps take 3 × 290 + 2 × 39 = 948 across.
        languageList.Add(new Grid { Cell = new(290, Metrics.ButtonHeight), Spacing = new(39, 32), Columns = 3 });
    }
}
