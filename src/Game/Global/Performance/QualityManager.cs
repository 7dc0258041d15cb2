/*
 * Holds the active quality preset and turns it, with the player's single effects, into the
 * renderer's picture quality. PostResolved restores the saved state and must run before anything
 * reads the preset's limits. SetConfig and SwitchEffect save their change and end in ApplyPicture,
 * which rebuilds the quality from the preset's level and raises the change event. OnFrame handles
 * what is only known while the game runs: drawing without a graphics card, and full screen
 * switched from outside.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Performance;

[Singleton]
[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager))]
public class QualityManager : Component, IQualityManager, IPostResolved
{
    /// <summary>Memory threshold in MB.</summary>
    public const int MinMemory = 2048;

    private const string EffectsKey = "PictureEffects", FullScreenKey = "FullScreen";

    private readonly EventController<QualityChangeEvent, QualityChangeEventParameters> eventController = new();

    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    /// <summary>
    /// A preset's position here is its index in saved settings and in calls from other classes.
    /// </summary>
    private IReadOnlyList<QualityConfig> configs = [];
    /// <summary>
    /// Wanted state by the name of a PictureEffect. Only effects that were switched since the
    /// preset was chosen have an entry; the others follow the level.
    /// </summary>
    private Dictionary<string, bool> effects = [];
    /// <summary>
    /// Stays -1 until the first Apply, and Current cannot be read before then.
    /// </summary>
    private int currentConfigIndex = -1;
    /// <summary>
    /// The state last loaded or saved, which OnFrame compares with the screen.
    /// </summary>
    private bool isFullScreen;
    /// <summary>
    /// True while the preset is merely the default, which OnFrame may then replace.
    /// </summary>
    private bool isNobodysChoice;

    /// <summary>The initial preset.</summary>
    public int DefaultConfigIndex { get; init; } = 1;

    public int MinGuardCount { get; init; } = 3;

    EventController<QualityChangeEvent, QualityChangeEventParameters> IEventController<QualityChangeEvent, QualityChangeEventParameters>.Events
        => eventController;

    public void PostResolved()
    {
        configs = databaseManager.GetAllInfoByType<QualityConfig>();
        World.Picture.Screen.IsFullScreen = isFullScreen = preferenceManager.LoadValue(FullScreenKey, false);
        effects = preferenceManager.LoadValue(EffectsKey, effects);
        int saved = preferenceManager.LoadValue(OptionsKeysContainer.QualitySettingsIndexKey, -1);
        isNobodysChoice = saved < 0;
        // The range is checked first because IsConfigAvailable may index the list. With four
        // presets, a saved 4 or the missing value -1 leads to the default.
        bool isUsable = saved >= 0 && saved < configs.Count && IsConfigAvailable(saved);
        // This also saves the default, so the next start finds an index and treats it as chosen.
        Apply(isUsable ? saved : DefaultConfigIndex);
    }

    public int GetConfigsCount() => configs.Count;

    public int GetCurrentConfigIndex() => currentConfigIndex;

    /// <summary>
    /// Presets that the machine may not use are left out, so a position in this list can differ
    /// from the preset's index: if only 0 and 2 are available, 2 stands at position 1.
    /// </summary>
    public List<string> GetAvailableConfigsLocalizationKeys()
        => [.. Enumerable.Range(0, configs.Count).Where(IsConfigAvailable).Select(index => configs[index].TitleKey)];

    public void SetConfig(int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, configs.Count);
        // Set before the early return, so that confirming the current preset counts as a choice
        // too.
        isNobodysChoice = false;
        if (index == currentConfigIndex) return;
        // A preset is meant as it is; single effects are chosen after it.
        effects.Clear();
        preferenceManager.SaveValue(EffectsKey, effects);
        Apply(index);
    }

    public bool IsEffectOn(PictureEffect effect) => IsOn(World.Picture.Quality, effect);

    /// <summary>Whether an effect can be switched. The lowest preset uses forward rendering, which lacks most of them.</summary>
    public bool IsEffectAvailable(PictureEffect effect) => !World.Picture.Quality.IsPlain || effect == PictureEffect.Decals;

    public void SwitchEffect(PictureEffect effect, bool isOn)
    {
        // Compares with the picture as it is now, so a repeated switch neither saves nor raises
        // the event.
        if (IsEffectOn(effect) == isOn) return;
        effects[effect.ToString()] = isOn;
        preferenceManager.SaveValue(EffectsKey, effects);
        ApplyPicture();
    }

    public float GetMaxFarClipPlane() => Current.FarClipPlane;

    public string GetCurrentQualityAnalyticId() => Current.AnalyticKey;

    public int GetMaxParkingCarCount() => Current.MaxParkingCarCount;

    public int GetMaxMovingCarCount() => Current.MaxMovingCarCount;

    public RangedInt GetMaxNpcInCar() => Current.MaxNpcInCar;

    public int GetMaxNpcCount() => Current.MaxNpcCount;

    public int GetMinGuardCount() => MinGuardCount;

    /// <summary>
    /// With enough memory the index is not looked at, so callers have to check its range
    /// themselves.
    /// </summary>
    public bool IsConfigAvailable(int index) => !IsLowMemory() || configs[index].IsAvailableWithLowMemory;

    public bool IsAnimalsSpawnEnabled() => Current.SpawnAnimals;

    public bool UseLowWheelUpdateEnabled() => Current.UseLowWheelUpdate;

    public int GetMaxPseudoActivityWeight() => Current.MaxPseudoActivityWeight;

    /// <summary>
    /// Exactly 2048 MB is enough; 2047 is low.
    /// </summary>
    public bool IsLowMemory() => GetSystemMemorySize() < MinMemory;

    /// <summary>The system's memory in MB.</summary>
    protected virtual int GetSystemMemorySize() => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    protected override void OnFrame()
    {
        // Without a graphics card no other preset is playable, and each would keep the player waiting while the driver compiles its shaders.
        if (isNobodysChoice && World.Picture.IsDrawnByProcessor) SetConfig(0);
        // A key of the window switches it as well.
        if (World.Picture.Screen.IsFullScreen == isFullScreen) return;
        // The two values differ here, so negating the field makes it equal to the screen's.
        isFullScreen = !isFullScreen;
        preferenceManager.SaveValue(FullScreenKey, isFullScreen);
    }

    private QualityConfig Current => configs[currentConfigIndex];

    private void Apply(int index)
    {
        currentConfigIndex = index;
        preferenceManager.SaveValue(OptionsKeysContainer.QualitySettingsIndexKey, index);
        ApplyPicture();
    }

    private void ApplyPicture()
    {
        // Starts from the level each time, so nothing of the previous preset or of an earlier
        // switch is carried along.
        var quality = PictureQuality.Levels[Current.EngineQualitySettingsIndex];
        // Names that are no longer effects are skipped. An effect already in the wanted state is
        // left alone, which keeps the level's own count of taps, steps or shadows instead of the
        // usual one.
        foreach (var (name, isOn) in effects)
            if (Enum.TryParse(name, out PictureEffect effect) && IsOn(quality, effect) != isOn) quality = Switched(quality, effect, isOn);
        World.Picture.Quality = quality;
        // Raised after the quality is set, so that listeners read the new picture.
        eventController.RaiseEvent<QualityChangeEvent>(default);
    }

    private static bool IsOn(PictureQuality quality, PictureEffect effect) => effect switch
    {
        PictureEffect.Smoothing => quality.Smoothing,
        PictureEffect.Bloom => quality.Bloom,
        PictureEffect.ContactShade => quality.ContactTaps > 0,
        PictureEffect.SunBeams => quality.ShaftSteps > 0,
        PictureEffect.LampShadows => quality.LampShadows > 0,
        PictureEffect.Reflections => quality.Reflections,
        PictureEffect.WaterMirrors => quality.WaterMirrors,
        PictureEffect.EyeAdapts => quality.EyeAdapts,
        _ => quality.Decals,
    };

    /// <summary>
    /// Returns a changed copy; the shared level stays as it is. Effects measured by a number are
    /// off at 0, so switching lamp shadows on needs a count, taken from the high level.
    /// </summary>
    private static PictureQuality Switched(PictureQuality quality, PictureEffect effect, bool isOn)
    {
        // What a level leaves out altogether comes back as in the usual one.
        var usual = PictureQuality.High;
        return effect switch
        {
            PictureEffect.Smoothing => quality with { Smoothing = isOn },
            PictureEffect.Bloom => quality with { Bloom = isOn },
            PictureEffect.ContactShade => quality with { ContactTaps = isOn ? usual.ContactTaps : 0 },
            PictureEffect.SunBeams => quality with { ShaftSteps = isOn ? usual.ShaftSteps : 0 },
            PictureEffect.LampShadows => quality with { LampShadows = isOn ? usual.LampShadows : 0 },
            PictureEffect.Reflections => quality with { Reflections = isOn },
            PictureEffect.WaterMirrors => quality with { WaterMirrors = isOn },
            PictureEffect.EyeAdapts => quality with { EyeAdapts = isOn },
            _ => quality with { Decals = isOn },
        };
    }
}
