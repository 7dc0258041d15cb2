using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>
/// Plays sounds by name. Whoever starts one gets its id, with which it can be changed and stopped, or -1 where nothing began: for the name
/// "None", a sound that has no recording yet, or one sound too many of its kind. An id that has ended is ignored everywhere.
/// </summary>
public interface ISoundManager : IBean
{
    /// <summary>At the player's ear, once, however many play already.</summary>
    void PlayOneShotUI(string name);

    /// <param name="name">What is heard.</param>
    /// <param name="additionalLength">Seconds for which it counts as playing after its end.</param>
    int Play(string name, float additionalLength);

    int Play(string name, Vector3 position, float additionalLength);

    /// <summary>Goes along with the thing.</summary>
    int Play(string name, Transform target, float additionalLength);

    /// <summary>Lets another sound take the place of one that plays, in real seconds.</summary>
    int CrossfadeTo(int playbackId, string name, float time);

    /// <summary>Metres, as far as the sound has a place at all.</summary>
    float GetDistanceToPoint(int id, Vector3 point);

    /// <summary>Seconds; without end for what repeats.</summary>
    float GetTimeToEnd(int id);

    /// <summary>When it began, on the clock that goes on in a pause.</summary>
    double GetCreationTime(int id);

    bool IsPlaying(int id);

    void Stop(int id);

    void SetPitch(int id, float pitch);

    void SetVolume(int id, float volume);

    void SetSpatialBlend(int id, float blend);

    void SetParams(int id, float volume, float pitch);

    /// <summary>Goes along with another thing from now on, or stays where it is.</summary>
    void SetTarget(int id, Transform? target);

    void SetPosition(int id, Vector3 position);

    /// <summary>The world is silent as long as anybody wants it.</summary>
    void SetPause(ISoundPauseChanger changer, bool isPaused);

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

    void SetPlayTime(int id, float seconds);

    float GetPlayTime(int id);
}
