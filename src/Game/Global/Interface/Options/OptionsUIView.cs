using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Controls;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The options screen. Each change is applied at once.</summary>
public sealed class OptionsUIView : BaseView, IOptionsUIView
{
    private const double DelayApplyQualitySettings = 0.3;

    private static readonly (int Width, int Height)[] WindowSizes = [(1280, 720), (1600, 900), (1920, 1080), (2560, 1080), (2560, 1440), (3440, 1440), (3840, 2160)];

    private readonly List<OptionsPage> pages = [];
    private readonly List<Slider> selectables = [];
    private readonly Dictionary<Control, string> descriptions = [];
    private const string WindowSizeKey = "WindowSize";
    private const float PictureRowHeight = 60;

    private static readonly (PictureEffect Effect, string Text, string About)[] Effects =
    [
        (PictureEffect.Smoothing, "Smooth edges", "About smooth edges"), (PictureEffect.ContactShade, "Soft shade", "About soft shade"),
        (PictureEffect.LampShadows, "Shadows of lamps", "About shadows of lamps"), (PictureEffect.Reflections, "Reflections", "About reflections"),
        (PictureEffect.WaterMirrors, "Water mirrors", "About water mirrors"), (PictureEffect.SunBeams, "Sunbeams", "About sunbeams"),
        (PictureEffect.Bloom, "Glow", "About glow"), (PictureEffect.EyeAdapts, "Eyes get used to light", "About eyes"), (PictureEffect.Decals, "Stains and marks", "About stains"),
    ];

    private readonly List<(PushButton Button, LanguageType Language)> languages = [];

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IVehicleGlobalControlManager vehicleControlManager = null!;
    private SceneObject waitBanner = null!, languageList = null!;
    private Label description = null!;
    private Control? described;
    private OptionsPage? openPage;
    private (int Width, int Height)[] offeredSizes = [];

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
        int windowSize = preferenceManager.LoadValue(WindowSizeKey, -1);
        if (windowSize >= 0 && windowSize < WindowSizes.Length) World.Picture.Screen.SavedWindowSize = WindowSizes[windowSize];
        foreach (var language in localizationManager.GetAvailableLanguages())
        {
            var button = languageList.AddButton(language.ToString(), "", () => localizationManager.ChangeLanguage(language), isOnCloth: true);
            languages.Add((button, language));
        }
    }

    public override void Open()
    {
        base.Open();
        waitBanner.IsActive = false;
        foreach (var page in pages) page.Refresh();
        NameLanguages();
        ShowLanguage();
        ControlTabs(openPage ?? pages[0]);
        pages[0].Tab.TakeFocus();
        qualityManager.AddListener<QualityChangeEvent>(QualityChanged, EventContextType.Global);
        localizationManager.AddListener<LanguageChangedEvent>(LanguageChanged, EventContextType.Global);
    }

    public override void Close()
    {
        base.Close();
        qualityManager.RemoveListener<QualityChangeEvent>(QualityChanged, EventContextType.Global);
        localizationManager.RemoveListener<LanguageChangedEvent>(LanguageChanged, EventContextType.Global);
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        if (World.Interface.Focus.Current is { } focused && focused != described) Describe(focused);
    }

    private void ControlTabs(OptionsPage page)
    {
        openPage = page;
        foreach (var known in pages) known.SetOpen(known == page);
    }

    private void MoveTab(int by)
    {
        int index = (pages.IndexOf(openPage!) + by + pages.Count) % pages.Count;
        ControlTabs(pages[index]);
        pages[index].Tab.TakeFocus();
    }

    private void Describe(Control control)
    {
        described = control;
        description.Text = descriptions.TryGetValue(control, out string? key) ? localizationManager.Translate(key) : "";
    }

    private void QualityChanged(QualityChangeEventParameters parameters) => waitBanner.IsActive = false;

    private void LanguageChanged(LanguageChangedEventParameters parameters)
    {
        foreach (var page in pages) page.Refresh();
        described = null;
        ShowLanguage();
    }

    /// <summary>Names the languages. One whose letters this machine lacks is named in English, and can't be chosen.</summary>
    private void NameLanguages()
    {
        foreach (var (button, language) in languages)
        {
            button.Caption = localizationManager.GetLanguageName(language);
            button.IsInteractable = localizationManager.CanShow(language);
        }
    }

    private void ShowLanguage()
    {
        foreach (var (button, language) in languages)
            button.Object.Get<ButtonLook>().Weight = language == localizationManager.GetCurrentLanguageType() ? Weight.Main : Weight.Plain;
    }

    private IEnumerator<Wait> SetGraphicQuality(int position)
    {
        waitBanner.IsActive = true;
        yield return Wait.RealSeconds(DelayApplyQualitySettings);
        qualityManager.SetConfig(AvailableQualities()[position]);
        openPage?.Refresh();
        // The preset in force raises no event.
        waitBanner.IsActive = false;
    }

    /// <summary>Indices of the quality presets that this machine can use.</summary>
    private List<int> AvailableQualities() => [.. Enumerable.Range(0, qualityManager.GetConfigsCount()).Where(qualityManager.IsConfigAvailable)];

    private void EnableSound(bool isOn)
    {
        soundManager.SetEnableSoundsStatus(isOn);
        foreach (var slider in selectables) slider.IsInteractable = isOn;
    }

    private void Build(SceneObject screen)
    {
        var (column, sheet) = screen.AddReadingScreen("Options", 1060);
        var tabs = column.AddColumn("Tabs").Place(Spot.UpperLeft, Metrics.Margin, 188, 520, 700);

        description = sheet.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet);
        Sewing.AreaOf(description).Place(Spot.LowerLeft, 56, 16, 948, 56);

        BuildGame(AddPage(tabs.Object, sheet, "Game", "flag"));
        BuildLanguage(tabs.Object, sheet);
        BuildPicture(AddPage(tabs.Object, sheet, "Picture", "screen"));
        BuildSound(AddPage(tabs.Object, sheet, "Sound", "sound"));
        BuildControls(AddPage(tabs.Object, sheet, "Controls", "gamepad"));
        AddPage(tabs.Object, KeysPage.AddTo(sheet), "Keys", "list");

        var wait = sheet.AddGround("WaitBanner", GroundKind.Plate).Place(Spot.Middle, 0, 0, 520, 120);
        var words = wait.Object.AddLabel("Words", "WAIT KEY", Letters.Label, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(words).Fill(24, 0, 24, 0);
        waitBanner = wait.Object;

        screen.AddHints(Hint.Pages(MoveTab), Hint.Back);
        screen.Add(new FocusScope { First = pages[0].Tab });
    }

    private OptionsPage AddPage(SceneObject tabs, SceneObject sheet, string key, string icon)
    {
        bool isBuilt = sheet.Name == "KeysPage";
        var content = isBuilt ? sheet : sheet.AddColumn(key + "Page").Fill(24, 24, 24, 96).Object;
        return AddPage(tabs.AddTab(key + "Tab", key, icon: icon, height: 84), content);
    }

    private OptionsPage AddPage(PushButton tab, SceneObject content)
    {
        var page = new OptionsPage(tab, content);
        tab.Click += () =>
        {
            ControlTabs(page);
            content.FindBelow<Control>()?.TakeFocus();
        };
        tab.FocusChanged += control =>
        {
            if (control.IsFocused) ControlTabs(page);
        };
        pages.Add(page);
        return page;
    }

    private T AddRow<T>(OptionsPage page, string key, string about, T control, Action<T> show, Func<Slider, string>? figure = null)
        where T : Control
    {
        page.Content.AddRow(key, key, control, figure);
        descriptions[control] = about;
        if (control is not Toggle) return page.Add(control, show);
        var look = control.Object.Get<RowLook>();
        return page.Add(control, row =>
        {
            show(row);
            (look.OnWord, look.OffWord) = (localizationManager.Translate("On"), localizationManager.Translate("Off"));
        });
    }

    private Toggle AddSwitch(OptionsPage page, string key, string about, string preference, bool standard)
    {
        var toggle = AddRow(page, key, about, new Toggle(), row => row.IsOn = preferenceManager.LoadValue(preference, standard));
        toggle.Changed += on => preferenceManager.SaveValue(preference, on);
        return toggle;
    }

    private void BuildGame(OptionsPage page)
    {
        AddSwitch(page, "Use kits by yourself", "About AutoUseConsumables", OptionsKeysContainer.AutoUseConsumables, true);
        AddSwitch(page, "Help with aiming", "About UseAimAssist", OptionsKeysContainer.UseAimAssist, true);
    }

    private void BuildLanguage(SceneObject tabs, SceneObject sheet)
    {
        var list = sheet.AddArea("LanguagePage").Fill(56, 56, 56, 96);
        list.Object.Add(new Grid { Cell = new(290, Metrics.ButtonHeight), Spacing = new(39, 32), Columns = 3 });
        languageList = list.Object;
        AddPage(tabs.AddTab("LanguageTab", "Language", icon: "speech", height: 84), languageList);
    }

    private void BuildPicture(OptionsPage page)
    {
        var quality = AddRow(page, "Quality", "About quality", new Stepper(), row =>
        {
            row.Choices = qualityManager.GetAvailableConfigsLocalizationKeys().ConvertAll(key => localizationManager.Translate(key));
            row.Index = AvailableQualities().IndexOf(qualityManager.GetCurrentConfigIndex());
        });
        quality.Changed += position =>
        {
            StopRoutines();
            StartRoutine(SetGraphicQuality(position));
        };

        var fullScreen = AddRow(page, "Full screen", "About full screen", new Toggle(), row => row.IsOn = World.Picture.Screen.IsFullScreen);
        var size = AddRow(page, "Window size", "About window size", new Stepper(), row =>
        {
            offeredSizes = SizesThatFit();
            row.Choices = [.. offeredSizes.Select(size => $"{size.Width} × {size.Height}")];
            row.Index = Array.IndexOf(offeredSizes, offeredSizes.MinBy(size => Vector2.Distance(new(size.Width, size.Height), World.Interface.Pixels)));
            row.IsInteractable = !World.Picture.Screen.IsFullScreen;
        });
        fullScreen.Changed += on =>
        {
            World.Picture.Screen.IsFullScreen = on;
            size.IsInteractable = !on;
        };
        size.Changed += index =>
        {
            World.Picture.Screen.WindowSize = offeredSizes[index];
            preferenceManager.SaveValue(WindowSizeKey, Array.IndexOf(WindowSizes, offeredSizes[index]));
        };

        foreach (var (effect, key, about) in Effects)
        {
            var toggle = AddRow(page, key, about, new Toggle(), row =>
            {
                row.IsOn = qualityManager.IsEffectOn(effect);
                row.IsInteractable = qualityManager.IsEffectAvailable(effect);
            });
            toggle.Changed += on => qualityManager.SwitchEffect(effect, on);
        }
        foreach (var row in page.Content.Children) row.Get<Rectangle>().Size = new(0, PictureRowHeight);
    }

    /// <summary>Window sizes that fit the screen. The smallest is always offered; the window shrinks to the screen by itself.</summary>
    private (int Width, int Height)[] SizesThatFit()
    {
        var room = World.Picture.Screen.Room;
        return [.. WindowSizes.Where((size, index) => index == 0 || size.Width <= room.Width && size.Height <= room.Height)];
    }

    private void BuildSound(OptionsPage page)
    {
        var sound = AddRow(page, "Sound is on", "About sound", new Toggle(), row =>
        {
            row.IsOn = soundManager.GetEnableSoundStatus();
            foreach (var slider in selectables) slider.IsInteractable = row.IsOn;
        });
        sound.Changed += EnableSound;
        AddVolume(page, "Everything", "About sound volume", () => soundManager.GetSoundVolume(), value => soundManager.SetSoundVolume(value));
        AddVolume(page, "Music", "About music volume", () => soundManager.GetMusicVolume(), value => soundManager.SetMusicVolume(value));
        AddVolume(page, "Radio", "About radio volume", () => soundManager.GetRadioVolume(), value => soundManager.SetRadioVolume(value));
        AddVolume(page, "Voices", "About voices volume", () => soundManager.GetVoicesVolume(), value => soundManager.SetVoicesVolume(value));
        AddVolume(page, "Effects", "About effects volume", () => soundManager.GetEffectVolume(), value => soundManager.SetEffectVolume(value));
    }

    private void AddVolume(OptionsPage page, string key, string about, Func<float> get, Action<float> set)
    {
        var slider = AddRow(page, key, about, new Slider(), row => row.Value = get());
        slider.Changed += set;
        selectables.Add(slider);
    }

    private void BuildControls(OptionsPage page)
    {
        const string sensitivity = OptionsKeysContainer.CameraSensitivityKey;
        var camera = AddRow(page, "Speed of looking", "About CameraSensitivity", new Slider { Min = 0.5f, Max = 2, Value = 1 },
            row => row.Value = preferenceManager.LoadValue(sensitivity, 1f), slider => $"{slider.Value:0.0}");
        camera.Changed += value => preferenceManager.SaveValue(sensitivity, value);

        var vehicle = AddRow(page, "Steering by touch", "About VehicleControlType", new Stepper(), row =>
        {
            row.Choices = [localizationManager.Translate("Stick"), localizationManager.Translate("Buttons"), localizationManager.Translate("Pad")];
            row.Index = (int)vehicleControlManager.GetCurrentControlType();
        });
        vehicle.Changed += index => vehicleControlManager.SetVehicleControlType((UIVehicleControlType)index);

        const string tankKey = OptionsKeysContainer.IsTankInputsAboutCameraKey;
        var tank = AddRow(page, "Tanks drive", "About IsTankInputsAboutCamera", new Stepper(), row =>
        {
            row.Choices = [localizationManager.Translate("Where they point"), localizationManager.Translate("Where you look")];
            row.Index = preferenceManager.LoadValue(tankKey, false) ? 1 : 0;
        });
        tank.Changed += index => preferenceManager.SaveValue(tankKey, index == 1);
    }
}
