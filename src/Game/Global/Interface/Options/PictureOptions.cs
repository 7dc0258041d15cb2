using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The options of the picture: quality, window and effects.</summary>
internal sealed class PictureOptions : Component, IPostResolved
{
    /// <summary>Seconds in which the player may step on to another quality before one is loaded.</summary>
    private const double DelayApplyQualitySettings = 0.3;

    private const string WindowSizeKey = "WindowSize";
    private const float RowHeight = 60;

    private static readonly (int Width, int Height)[] WindowSizes = [(1280, 720), (1600, 900), (1920, 1080), (2560, 1080), (2560, 1440), (3440, 1440), (3840, 2160)];

    private static readonly (PictureEffect Effect, string Text, string About)[] Effects =
    [
        (PictureEffect.Smoothing, "Smooth edges", "About smooth edges"), (PictureEffect.ContactShade, "Soft shade", "About soft shade"),
        (PictureEffect.LampShadows, "Shadows of lamps", "About shadows of lamps"), (PictureEffect.Reflections, "Reflections", "About reflections"),
        (PictureEffect.WaterMirrors, "Water mirrors", "About water mirrors"), (PictureEffect.SunBeams, "Sunbeams", "About sunbeams"),
        (PictureEffect.Bloom, "Glow", "About glow"), (PictureEffect.EyeAdapts, "Eyes get used to light", "About eyes"),
        (PictureEffect.Decals, "Stains and marks", "About stains"),
    ];

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private (int Width, int Height)[] offeredSizes = [];

    /// <summary>Position of the chosen quality among the available ones, until it is loaded.</summary>
    private int? chosenQuality;

    private bool isLoading;

    /// <summary>Shown while a quality is loaded.</summary>
    public required SceneObject WaitBanner { get; init; }

    public void PostResolved()
    {
        int windowSize = preferenceManager.LoadValue(WindowSizeKey, -1);
        if (windowSize >= 0 && windowSize < WindowSizes.Length) World.Picture.Screen.SavedWindowSize = WindowSizes[windowSize];
    }

    public void Build(OptionsPage page)
    {
        var quality = page.AddRow("Quality", "About quality", new Stepper { IsScale = true }, row =>
        {
            row.Choices = qualityManager.GetAvailableConfigsLocalizationKeys().ConvertAll(key => localizationManager.Translate(key));
            row.Index = AvailableQualities().IndexOf(qualityManager.GetCurrentConfigIndex());
        });
        quality.Changed += position =>
        {
            if (isLoading)
            {
                page.Refresh();
                return;
            }
            StopRoutines();
            chosenQuality = position;
            StartRoutine(SetGraphicQuality(page));
        };

        var fullScreen = page.AddRow("Full screen", "About full screen", new Toggle(), row => row.IsOn = World.Picture.Screen.IsFullScreen);
        var size = page.AddRow("Window size", "About window size", new Stepper { IsScale = true }, row =>
        {
            // The player may have drawn the window to any size.
            var now = ((int)World.Interface.Pixels.X, (int)World.Interface.Pixels.Y);
            offeredSizes = [.. SizesThatFit().Append(now).Distinct().Order()];
            row.Choices = [.. offeredSizes.Select(size => $"{size.Width} × {size.Height}")];
            row.Index = Array.IndexOf(offeredSizes, now);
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
            var toggle = page.AddRow(key, about, new Toggle(), row =>
            {
                row.IsOn = qualityManager.IsEffectOn(effect);
                row.IsInteractable = qualityManager.IsEffectAvailable(effect);
            });
            toggle.Changed += on => qualityManager.SwitchEffect(effect, on);
        }
        foreach (var row in page.Content.Children) row.Get<Rectangle>().Size = new(0, RowHeight);
    }

    protected override void OnEnable() => WaitBanner.IsActive = false;

    /// <summary>Loads the quality of a player who leaves the screen right after choosing it.</summary>
    protected override void OnDisable()
    {
        isLoading = false;
        LoadChosenQuality();
    }

    private IEnumerator<Wait> SetGraphicQuality(OptionsPage page)
    {
        WaitBanner.IsActive = true;
        yield return Wait.RealSeconds(DelayApplyQualitySettings);
        isLoading = true;
        LoadChosenQuality();
        page.Refresh();
        // The picture stands still until it is drawn anew. What was clicked meanwhile arrives afterwards, and meant nothing.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        isLoading = false;
        // Without a graphics card that may take half a minute, in which the picture falters.
        while (World.Picture.IsQualityPending) yield return Wait.NextFrame;
        WaitBanner.IsActive = false;
    }

    private void LoadChosenQuality()
    {
        if (chosenQuality is not { } position) return;
        chosenQuality = null;
        qualityManager.SetConfig(AvailableQualities()[position]);
    }

    /// <summary>Indices of the quality presets that this machine can use.</summary>
    private List<int> AvailableQualities() => [.. Enumerable.Range(0, qualityManager.GetConfigsCount()).Where(qualityManager.IsConfigAvailable)];

    /// <summary>Window sizes that fit the screen. The smallest is always offered; the window shrinks to the screen by itself.</summary>
    private (int Width, int Height)[] SizesThatFit()
    {
        var room = World.Picture.Screen.Room;
        return [.. WindowSizes.Where((size, index) => index == 0 || size.Width <= room.Width && size.Height <= room.Height)];
    }
}
