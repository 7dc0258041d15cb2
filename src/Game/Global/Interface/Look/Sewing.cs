using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound.Controls;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>
/// Builds screens from the parts of the style. Texts are given as keys of the text files and follow the language by themselves; those that code
/// writes are left empty.
/// </summary>
public static class Sewing
{
    public static Rectangle AddArea(this SceneObject parent, string name) => parent.AddChild(name).Add(new Rectangle());

    /// <summary>Places an area to the right of the hero, so many units above the lower edge of the screen, and perhaps some farther aside.</summary>
    public static Rectangle PlaceBesideHero(this Rectangle area, float above, float width, float height, float aside = 0)
        => area.Place(Spot.Lower, (Metrics.BesideHero + aside + width / 2) * (area.World.Interface.ReadsRightToLeft ? -1 : 1), above, width, height);

    /// <summary>Finds the point of an area, from its lower left corner, that lies over one of the screen, in pixels from the lower left corner of that.</summary>
    public static Vector2 FromScreen(this Rectangle area, Vector2 pixel)
    {
        var screen = area.World.Interface;
        return area.FromCanvas(screen.FromPixel(pixel with { Y = screen.Pixels.Y - pixel.Y }, area.Canvas));
    }

    /// <summary>Adds the root of a view that opens later.</summary>
    public static SceneObject AddScreen(this SceneObject canvas, string name)
    {
        var screen = canvas.AddArea(name).Fill().Object;
        screen.IsActive = false;
        return screen;
    }

    public static Rectangle AddBackdrop(this SceneObject parent, string name, BackdropKind kind, float thickness = 0.55f)
    {
        var area = parent.AddArea(name);
        area.CatchesPointer = true;
        area.Object.Add(new Backdrop(kind) { Thickness = thickness });
        return area;
    }

    /// <summary>Adds a label with one line, or as many as it needs.</summary>
    public static Label AddLabel(this SceneObject parent, string name, string key, TextStyle style, Colour colour, bool wraps = false,
        TextAlign align = TextAlign.Start, int mostLines = 0)
    {
        var area = parent.AddArea(name);
        if (wraps) area.Fit(width: false);
        var label = area.Object.Add(new Label
        {
            Text = key, Style = style, Colour = colour, CapInk = colour == Palette.Ink ? Palette.Cloth : Palette.Ink, Wraps = wraps, Align = align, MostLines = mostLines,
        });
        if (key.Length > 0) area.Object.Add(new LocalizedText());
        return label;
    }

    /// <summary>Adds a line over the city, on dark cloth that is as long as the words. The cloth is what has to be placed.</summary>
    public static Label AddLineOnDark(this SceneObject parent, string name, string key, TextStyle style, Colour colour, Spot spot, float x, float y)
    {
        var cloth = parent.AddColumn("Cloth", padding: new(Cloth.DarkPad, 0)).Place(spot, x, y, 0, 0).Fit().Object;
        cloth.Add(new Backdrop(BackdropKind.Dark));
        var label = cloth.AddLabel(name, key, style, colour);
        AreaOf(label).Fit();
        return label;
    }

    public static IconVisual AddIcon(this SceneObject parent, string name, string icon, Colour colour, float size)
    {
        var area = parent.AddArea(name);
        area.Size = new(size);
        return area.Object.Add(new IconVisual { Icon = icon, Colour = colour });
    }

    public static PushButton AddButton(this SceneObject parent, string name, string key, Action? click = null, Weight weight = Weight.Plain, string icon = "",
        bool isOnCloth = false)
    {
        var area = parent.AddArea(name);
        area.Size = new(280, Metrics.ButtonHeight);
        var button = AddControl(area, new PushButton(), key);
        if (click != null) button.Click += click;
        area.Object.Add(new ButtonLook { Weight = weight, Icon = icon, IsOnCloth = isOnCloth });
        return button;
    }

    /// <summary>Lets a band of light cross a button that brings something.</summary>
    public static PushButton Shining(this PushButton button)
    {
        button.Object.Add(new UIColorShine());
        button.Object.Add(new ShineAnimation());
        return button;
    }

    /// <summary>Adds an entry to a menu column.</summary>
    public static PushButton AddItem(this SceneObject parent, string name, string key, Action? click = null, string icon = "", TextStyle? style = null,
        float height = 72)
    {
        var area = parent.AddArea(name);
        area.Size = new(0, height);
        var button = AddControl(area, new PushButton(), key);
        if (click != null) button.Click += click;
        area.Object.Add(new ItemLook { Icon = icon, Style = style ?? Letters.Figure });
        return button;
    }

    /// <summary>Adds an entry that switches the page beside its list.</summary>
    public static PushButton AddTab(this SceneObject parent, string name, string key, Action? click = null, string icon = "", TextStyle? style = null,
        float height = 72)
    {
        var tab = parent.AddItem(name, key, click, icon, style, height);
        tab.Object.Get<ButtonClickSound>().Sound = SoundType.MenuTabSelect;
        return tab;
    }

    public static PushButton AddIconButton(this SceneObject parent, string name, string key, string icon, Action click)
    {
        var area = parent.AddArea(name);
        area.Size = new(60);
        var button = AddControl(area, new PushButton(), key);
        button.Click += click;
        area.Object.Add(new IconButtonLook { Icon = icon });
        return button;
    }

    /// <summary>Adds a setting to a sheet. Its description stands at the foot of the sheet while it is in focus.</summary>
    public static T AddRow<T>(this SceneObject parent, string name, string key, T control, Func<Slider, string>? figure = null,
        float height = 100) where T : Control
    {
        var area = parent.AddArea(name);
        area.Size = new(0, height);
        AddControl(area, control, key);
        area.Object.Add(new RowLook { Figure = figure });
        RowLook.AddTrack(area, control);
        return control;
    }

    public static HintBar AddHints(this SceneObject parent, params IReadOnlyList<Hint> hints)
    {
        var area = parent.AddArea("Hints").Place(Spot.LowerRight, Metrics.Margin, Metrics.Margin, 0, 0).Fit();
        var bar = area.Object.Add(new HintBar());
        area.Object.Add(new LocalizedHints { Hints = hints });
        return bar;
    }

    /// <summary>Lets the entries of a list fly up when it appears.</summary>
    public static Rectangle Hoisted(this Rectangle list)
    {
        list.Object.Add(new Group());
        list.Object.Add(new HoistedList());
        return list;
    }

    /// <summary>Adds an evenly spaced column.</summary>
    public static Rectangle AddColumn(this SceneObject parent, string name, float spacing = 0, Edges padding = default, float align = 0)
    {
        var area = parent.AddArea(name);
        area.Object.Add(new Stack { Spacing = spacing, Padding = padding, Align = align });
        return area;
    }

    public static Rectangle AddLine(this SceneObject parent, string name, float spacing = 16, float gather = 0, Edges padding = default, float align = 0)
    {
        var area = parent.AddArea(name);
        area.Object.Add(new Stack { IsRow = true, Spacing = spacing, Gather = gather, Padding = padding, Align = align });
        return area;
    }

    public static Rectangle AddGap(this SceneObject parent, float height)
    {
        var area = parent.AddArea("Gap");
        area.Size = new(0, height);
        return area;
    }

    /// <summary>Adds the column of ink that carries a menu, with its title.</summary>
    public static SceneObject AddMenuColumn(this SceneObject screen, string titleKey = "")
    {
        var column = screen.AddBackdrop("Column", BackdropKind.Column);
        (column.AnchorMin, column.AnchorMax, column.Pivot, column.Position, column.Size) = (new(0, 0), new(0, 1), new(0, 0.5f), new(0, 0), new(Metrics.Column, 0));
        if (titleKey.Length > 0) AreaOf(column.Object.AddLabel("Title", titleKey, Letters.Title, Palette.Cloth)).Place(Spot.UpperLeft, 84, 48, 480, 96);
        return column.Object;
    }

    /// <summary>Adds a sheet beside the column, with the wanted width as far as there is room.</summary>
    public static SceneObject AddMenuSheet(this SceneObject screen, float width)
    {
        var place = screen.AddArea("Place").Fill(Metrics.Column + 24, 96, Metrics.Margin, 144);
        var sheet = place.Object.AddBackdrop("Sheet", BackdropKind.Sheet);
        (sheet.AnchorMin, sheet.AnchorMax, sheet.Size) = (new(0.5f, 0), new(0.5f, 1), new(width, 0));
        return sheet.Object;
    }

    public static (SceneObject Column, SceneObject Sheet) AddReadingScreen(this SceneObject screen, string titleKey, float width)
        => (screen.AddMenuColumn(titleKey), screen.AddMenuSheet(width));

    /// <summary>Adds a closed dialog: a street banner over a veil. Its children are stacked from the top.</summary>
    public static (SceneObject Cover, SceneObject Banner) AddBannerDialog(this SceneObject canvas, string name, float width = 760)
    {
        var cover = canvas.AddBackdrop(name, BackdropKind.Veil).Fill().Object;
        cover.IsActive = false;
        var banner = cover.AddBackdrop("Banner", BackdropKind.Banner).Place(Spot.Upper, 0, 0, width, 0).Fit(width: false).Object;
        banner.Add(new Stack { Spacing = 24, Padding = new(64, 92, 64, 104) });
        banner.Add(new Motions()).With("Drop", Moves.Dropped);
        cover.AddHints(Hint.Choose, Hint.Back);
        return (cover, banner);
    }

    /// <summary>Adds the row for the buttons at the foot of a dialog.</summary>
    public static SceneObject AddAnswers(this SceneObject banner)
    {
        banner.AddGap(4);
        var answers = banner.AddLine("Answers", spacing: 40, gather: 0.5f);
        answers.Size = new(0, Metrics.ButtonHeight);
        return answers.Object;
    }

    /// <summary>Makes an object a button that is heard. What it looks like is up to the caller.</summary>
    public static PushButton AddPushButton(this SceneObject thing, Action? clicked = null)
    {
        var button = thing.Add(new PushButton());
        button.Click += clicked;
        thing.Add(new ButtonClickSound());
        return button;
    }

    public static Rectangle AreaOf(Component part) => part.Object.Get<Rectangle>();

    private static T AddControl<T>(Rectangle area, T control, string key) where T : Control
    {
        area.Object.Add(control);
        if (control is PushButton or Toggle or Stepper) area.Object.Add(new ButtonClickSound());
        else if (control is Slider) area.Object.Add(new OnSliderValueChangeSound());
        if (key.Length == 0) return control;
        control.Caption = key;
        area.Object.Add(new LocalizedText());
        return control;
    }
}
