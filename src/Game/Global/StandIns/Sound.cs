/*
 * Defines how the game plays sounds and keeps its volumes, and supplies Silence, which does only
 * the latter. Silence drops requests to play, and hands the volumes and the master switch to
 * IPreferenceManager without a copy of its own. Each getter shares its key and value type with its
 * setter, which is how a saved volume is found again.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.StandIns;

/// <summary>Somebody who makes the world fall silent.</summary>
public interface ISoundPauseChanger;

public interface ISoundManager : IBean
{
    void PlayOneShotUI(string name);

    /// <summary>
    /// The returned id is what IsPlaying, SetVolume, SetPitch, Stop and the play time methods take.
    /// </summary>
    int Play(string name, float additionalLength);

    int Play(string name, Vector3 position, float additionalLength);

    /// <summary>Goes along with the thing.</summary>
    int Play(string name, Transform target, float additionalLength);

    bool IsPlaying(int id);

    void SetVolume(int id, float volume);

    void SetPitch(int id, float pitch);

    void Stop(int id);

    void SetPause(ISoundPauseChanger changer, bool isPaused);

    void SetPlayTime(int id, float seconds);

    float GetPlayTime(int id);

    float GetMusicVolume();

    float GetSoundVolume();

    float GetRadioVolume();

    float GetVoicesVolume();

    float GetEffectVolume();

    bool GetEnableSoundStatus();

    void SetMusicVolume(float value);

    void SetSoundVolume(float value);

    void SetRadioVolume(float value);

    void SetVoicesVolume(float value);

    void SetEffectVolume(float value);

    void SetEnableSoundsStatus(bool isOn);
}

/// <summary>Keeps the volumes and plays nothing.</summary>
public sealed class Silence : Component, ISoundManager
{
    /// <summary>
    /// Has to be injected before a volume is read or written; the playing methods do without it.
    /// </summary>
    [Inject] private IPreferenceManager preferenceManager = null!;

    public void PlayOneShotUI(string name) { }

    /// <summary>
    /// Returns -1 since no sound was started. The id can still be passed on: IsPlaying says false,
    /// the play time is 0 and the setters ignore it.
    /// </summary>
    public int Play(string name, float additionalLength) => -1;

    public int Play(string name, Vector3 position, float additionalLength) => -1;

    public int Play(string name, Transform target, float additionalLength) => -1;

    public bool IsPlaying(int id) => false;

    public void SetVolume(int id, float volume) { }

    public void SetPitch(int id, float pitch) { }

    public void Stop(int id) { }

    public void SetPause(ISoundPauseChanger changer, bool isPaused) { }

    public void SetPlayTime(int id, float seconds) { }

    public float GetPlayTime(int id) => 0;

    /// <summary>
    /// The second argument holds until a volume is saved. It must be a float like the saved value,
    /// because ForgetfulPreferences finds a value only under its exact type.
    /// </summary>
    public float GetMusicVolume() => preferenceManager.LoadValue("MusicVolume", 0.25f);

    public float GetSoundVolume() => preferenceManager.LoadValue("SoundVolume", 0.5f);

    public float GetRadioVolume() => preferenceManager.LoadValue("RadioVolume", 0.125f);

    public float GetVoicesVolume() => preferenceManager.LoadValue("VoicesVolume", 0.25f);

    public float GetEffectVolume() => preferenceManager.LoadValue("EffectVolume", 0.25f);

    /// <summary>
    /// Holds a bool in spite of its key, so it is a switch and not a factor for the other volumes.
    /// </summary>
    public bool GetEnableSoundStatus() => preferenceManager.LoadValue("MasterVolume", true);

    public void SetMusicVolume(float value) => preferenceManager.SaveValue("MusicVolume", value);

    public void SetSoundVolume(float value) => preferenceManager.SaveValue("SoundVolume", value);

    public void SetRadioVolume(float value) => preferenceManager.SaveValue("RadioVolume", value);

    public void SetVoicesVolume(float value) => preferenceManager.SaveValue("VoicesVolume", value);

    public void SetEffectVolume(float value) => preferenceManager.SaveValue("EffectVolume", value);

    public void SetEnableSoundsStatus(bool isOn) => preferenceManager.SaveValue("MasterVolume", isOn);
}
