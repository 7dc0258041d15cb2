/*
 * Keeps a master switch and a gain for each channel, and hands every change to the mixer and the
 * preferences in the same call. Until Load runs, the properties hold their defaults and the mixer
 * has been told nothing. Load goes through Switch and Set, so it also writes back the values it
 * has just read.
 */
using Halyard.Engine.Sound;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Sound;

/// <summary>The player's volume settings: changes are applied at once and saved.</summary>
internal sealed class SoundVolumes(IPreferenceManager preferences, Mixer mixer)
{
    private const string MasterParameter = "masterVol";

    public bool IsOn { get; private set; } = true;
    public Volume Music { get; } = new(OptionsKeysContainer.MusicVolumeKey, "musicVol", 0.25f);
    public Volume Sound { get; } = new(OptionsKeysContainer.SoundVolumeKey, "soundVol", 0.5f);
    public Volume Effect { get; } = new(OptionsKeysContainer.EffectVolumeKey, "effectVol", 0.25f);
    public Volume Voices { get; } = new(OptionsKeysContainer.VoicesVolumeKey, "voicesVol", 0.25f);
    public Volume Radio { get; } = new(OptionsKeysContainer.RadioVolumeKey, "radioVol", 0.125f);

    public void Load()
    {
        Switch(preferences.LoadValue(OptionsKeysContainer.MasterVolumeKey, true));
        // First goes along as the fallback, so a channel without a saved value starts at its own
        // default.
        foreach (var volume in (ReadOnlySpan<Volume>)[Music, Sound, Effect, Voices, Radio])
            Set(volume, preferences.LoadValue(volume.Key, volume.First));
    }

    public void Switch(bool isOn)
    {
        IsOn = isOn;
        // Only the master parameter changes; the channels keep their gains and sound as before
        // once it is on again.
        mixer.SetVolume(MasterParameter, isOn ? 0 : Decibels.Silence);
        preferences.SaveValue(OptionsKeysContainer.MasterVolumeKey, isOn);
    }

    public void Set(Volume volume, float value)
    {
        volume.Value = value;
        // The mixer takes decibels, while Value and the preference keep the plain gain.
        mixer.SetVolume(volume.Parameter, Decibels.FromGain(value));
        preferences.SaveValue(volume.Key, value);
    }

    /// <summary>A volume slider of the options, from 0 to 1.</summary>
    internal sealed class Volume(string key, string parameter, float first)
    {
        public string Key => key;
        public string Parameter => parameter;
        public float First { get; } = first;
        public float Value { get; set; } = first;
    }
}
