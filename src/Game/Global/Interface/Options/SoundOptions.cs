/*
 * Fills the sound page with a switch and the volume sliders, and links them to the sound manager.
 * Build only registers the rows: a refresh of the page reads the values from the manager, and each
 * Changed handler writes them back at once. The switch and the sliders share the volumes list,
 * through which the switch makes them usable or not.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The options of the sound: a switch for all of it, and volumes.</summary>
internal sealed class SoundOptions : Component, IBean
{
    /// <summary>
    /// Still empty when the switch is added, but filled by the end of Build, before a refresh walks
    /// it.
    /// </summary>
    private readonly List<Slider> volumes = [];

    [Inject] private ISoundManager soundManager = null!;

    public void Build(OptionsPage page)
    {
        var sound = page.AddRow("Play sound", "About sound", new Toggle(), row =>
        {
            row.IsOn = soundManager.GetEnableSoundStatus();
            foreach (var slider in volumes) slider.IsInteractable = row.IsOn;
        });
        sound.Changed += EnableSound;
        AddVolume(page, "Everything", "About sound volume", () => soundManager.GetSoundVolume(), value => soundManager.SetSoundVolume(value));
        AddVolume(page, "Music", "About music volume", () => soundManager.GetMusicVolume(), value => soundManager.SetMusicVolume(value));
        AddVolume(page, "Radio", "About radio volume", () => soundManager.GetRadioVolume(), value => soundManager.SetRadioVolume(value));
        AddVolume(page, "Voices", "About voices volume", () => soundManager.GetVoicesVolume(), value => soundManager.SetVoicesVolume(value));
        AddVolume(page, "Effects", "About effects volume", () => soundManager.GetEffectVolume(), value => soundManager.SetEffectVolume(value));
    }

    private void EnableSound(bool isOn)
    {
        soundManager.SetEnableSoundsStatus(isOn);
        // The same step as in the refresher of the switch, since a change by the player doesn't
        // refresh the page.
        foreach (var slider in volumes) slider.IsInteractable = isOn;
    }

    private void AddVolume(OptionsPage page, string key, string about, Func<float> get, Action<float> set)
    {
        // The value goes unscaled both ways, so the slider and the manager must use the same
        // range.
        var slider = page.AddRow(key, about, new Slider(), row => row.Value = get());
        slider.Changed += set;
        volumes.Add(slider);
    }
}
