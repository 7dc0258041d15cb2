using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>
/// Plays sounds by name. Each playback gets an id, with which it can be changed and stopped, or -1 where nothing started: for the name "None", a
/// sound without a recording, or one sound too many of its category. An id that has ended is ignored everywhere.
/// </summary>
public interface ISoundManager : IBean
{
    /// <summary>When the last shot or blast was heard close by, in unscaled time.</summary>
    double LastBang { get; }

    /// <summary>Plays a sound once without a position, regardless of limits.</summary>
    void PlayOneShotUI(string name);

    /// <param name="name">What is heard.</param>
    /// <param name="additionalLength">Seconds for which it counts as playing after its end.</param>
    int Play(string name, float additionalLength);

    int Play(string name, Vector3 position, float additionalLength);

    /// <summary>Plays a sound attached to an object.</summary>
    int Play(string name, Transform target, float additionalLength);

    /// <summary>Cross-fades to another sound in some real seconds, or from silence if the first one does not play.</summary>
    int CrossfadeTo(int playbackId, string name, float time);

    /// <summary>Distance of a sound to a point in metres; 0 for one without a position.</summary>
    float GetDistanceToPoint(int id, Vector3 point);

    /// <summary>Remaining seconds; infinite for loops.</summary>
    float GetTimeToEnd(int id);

    /// <summary>Start of the playback in unscaled time.</summary>
    double GetCreationTime(int id);

    bool IsPlaying(int id);

    void Stop(int id);

    void SetPitch(int id, float pitch);

    void SetVolume(int id, float volume);

    /// <summary>Plays a sound at a share of the volume that it has by itself, which is lower for one of a quick row.</summary>
    void Soften(int id, float share);

    void SetSpatialBlend(int id, float blend);

    void SetTone(int id, Tone tone);

    void SetParams(int id, float volume, float pitch);

    /// <summary>Attaches the sound to another object, or leaves it where it is.</summary>
    void SetTarget(int id, Transform? target);

    void SetPosition(int id, Vector3 position);

    /// <summary>Mutes the world as long as any caller asks for it.</summary>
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
