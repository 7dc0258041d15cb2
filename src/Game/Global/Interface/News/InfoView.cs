/*
 * Builds the information screen and fills its list once. AddTo lays out the screen and creates the
 * list, which PostResolved then fills with radio stations and their tracks, the custom entries and
 * the installation id. Titles that are translation keys are kept in a list of their own, so that
 * Translate can set them at first and again whenever the language changes.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Version;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Sound.Radio;

namespace Halyard.Game.Global.Interface.News;

/// <summary>The information screen: music credits, the makers of the game, and the player's own number.</summary>
public sealed class InfoView : BaseView, IInfoView
{
    /// <summary>An entry that is not read from a file.</summary>
    /// <param name="Icon">Name of an icon, or nothing.</param>
    /// <param name="Text">Key of its text, or the text itself where it is a name.</param>
    public readonly record struct CustomInfo(string? Icon, string Text, bool IsTitle);

    /// <summary>
    /// Compared with the station's name as stored, not with a translation, so it must match the
    /// database exactly.
    /// </summary>
    private const string TurnOffRadioName = "Turn off";

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    /// <summary>
    /// Only titles given as keys are in here. Names of stations, tracks and makers stay the same in
    /// each language.
    /// </summary>
    private readonly List<(Label Title, string Key)> translated = [];
    /// <summary>
    /// Set by Build, so that must run before PostResolved adds entries.
    /// </summary>
    private SceneObject list = null!;

    public IReadOnlyList<CustomInfo> CustomInfos { get; init; } = [];

    public static InfoView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Info");
        var view = screen.Add(new InfoView { CustomInfos = [new("flag", "Made by", true), new(null, "The Riggers’ Guild", false)] });
        view.Build(screen);
        return view;
    }

    /// <summary>
    /// The order of the calls is the order on the screen, since each entry is added to the end of
    /// the list.
    /// </summary>
    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var station in databaseManager.GetAllInfoByType<RadioStationInfo>())
        {
            // Leaves out the entry for silence and whatever is not of the type Radio, along with
            // its tracks.
            if (station.GetName() == TurnOffRadioName || station.TypeOfRadio != RadioType.Radio) continue;
            AddEntry(station.LogoSprite, station.GetName(), true);
            foreach (string track in station.Tracks) AddEntry(null, track, false);
        }
        // A custom title is taken as a key and a plain entry as a name: "Made by" is translated,
        // the guild's name below it is not.
        foreach (var info in CustomInfos) AddEntry(info.Icon, info.Text, info.IsTitle, info.IsTitle);
        AddEntry("friend", "Your number", true, isKey: true);
        AddEntry(null, preferenceManager.GetInstallationId(), false);
        // Titles with a key are still empty here, so they need this first call; the listener only
        // serves later changes. The parameters are not read, so the default will do.
        Translate(default);
        localizationManager.AddListener<LanguageChangedEvent>(Translate, EventContextType.Global);
    }

    /// <summary>
    /// The dance is started anew at each opening, after the screen itself is open.
    /// </summary>
    public override void Open()
    {
        base.Open();
        shopPreviewManager.Dance();
    }

    private void Translate(LanguageChangedEventParameters parameters)
    {
        foreach (var (title, key) in translated) title.Text = localizationManager.Translate(key);
    }

    /// <summary>
    /// isKey has an effect on titles only; a plain entry is shown as it is given, whatever isKey
    /// says.
    /// </summary>
    private void AddEntry(string? icon, string text, bool isTitle, bool isKey = false)
    {
        if (!isTitle)
        {
            var plain = list.AddLabel("Entry", "", Letters.Body, Palette.ClothQuiet);
            plain.Text = text;
            Sewing.AreaOf(plain).Size = new(0, 42);
            return;
        }
        // Sets a title apart from the entries above it, so that a station and its tracks read as
        // one group.
        list.AddGap(28);
        var line = list.AddLine("Title", spacing: 16);
        line.Size = new(0, 52);
        if (icon != null) line.Object.AddIcon("Icon", icon, Palette.Ink, 36);
        var title = line.Object.AddLabel("Words", "", Letters.Label, Palette.Ink);
        if (isKey) translated.Add((title, text));
        else title.Text = text;
        // The words take what width the icon leaves, or the whole line where there is no icon.
        Sewing.AreaOf(title).Grow = 1;
        Sewing.AreaOf(title).Size = new(0, 52);
    }

    private void Build(SceneObject screen)
    {
        var (column, sheet) = screen.AddReadingScreen("Info", 500);
        // On the far side, so that the dancer beside the column can be seen.
        var place = sheet.Get<Rectangle>();
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (new(1, 0), Vector2.One, new(1, 0.5f));
        var about = column.AddLabel("About", "About this game", Letters.Body, Palette.InkQuiet, wraps: true);
        Sewing.AreaOf(about).Place(Spot.UpperLeft, 84, 156, 440, 0).Fit(width: false);
        var version = column.AddLabel("Version", "", Letters.Note, Palette.InkQuiet);
        Sewing.AreaOf(version).Place(Spot.LowerLeft, 84, Metrics.Margin, 440, 36);
        version.Object.Add(new VersionDisplay { VersionLabel = version });
        (list, var keys) = ReadingList.AddTo(sheet, new(56, 24, 56, 24), padding: new(0, 0, 0, 40));
        screen.AddHints(new Hint(InterfaceKey.Up, "Scroll") { Other = InterfaceKey.Down }, Hint.Back);
        // The list's key control has the focus from the start, so the keys scroll without a click
        // first.
        screen.Add(new FocusScope { First = keys });
    }
}
