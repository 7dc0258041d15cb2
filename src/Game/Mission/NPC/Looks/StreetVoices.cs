using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>Plays the voices of people in the streets. Distance takes their consonants away, and a wall most of the rest.</summary>
[Singleton]
public sealed class StreetVoices : Component, IBean
{
    /// <summary>Metres at which half of the high tones are left.</summary>
    private const float HalfwayOfHighs = 22;

    /// <summary>What a wall lets through: of all, and of the high tones.</summary>
    private const float VolumeBehindWall = 0.5f, HighsBehindWall = 0.06f;

    /// <summary>Metres before the mouth at which a wall no longer counts: it is the one that he leans on.</summary>
    private const float MouthRoom = 0.4f;

    private readonly List<(Transform Mouth, string Voice, int Sound, double End)> speaking = [];

    [Inject] private ISoundManager soundManager = null!;

    /// <summary>Plays a talk or a cry in somebody's own voice. A mouth that speaks already breaks off. Returns the sound's id.</summary>
    /// <param name="voice">Whose voice it is.</param>
    /// <param name="line">The sound as it is named for everybody.</param>
    /// <param name="mouth">Where it comes from.</param>
    /// <param name="silence">Seconds for which it counts as playing after its end.</param>
    public int Play(PersonVoice voice, string line, Transform mouth, float silence = 0)
    {
        int sound = soundManager.Play(voice.Speak(line), mouth, silence);
        if (sound < 0) return sound;
        foreach (var (other, _, last, _) in speaking)
            if (other == mouth) soundManager.Stop(last);
        speaking.RemoveAll(entry => entry.Mouth == mouth || !soundManager.IsPlaying(entry.Sound));
        Vector3 ear = World.Sound.ListenerPosition, place = mouth.Position;
        bool isBehindWall = World.Physics.IsBlocked(ear, Vectors.Toward(place, ear, MouthRoom), MissionLayers.FixedGround(World.Layers));
        var (volume, tone) = Reach(place - ear, isBehindWall);
        soundManager.SetParams(sound, volume, voice.Pitch);
        soundManager.SetTone(sound, tone);
        speaking.Add((mouth, voice.Name, sound, Clock.UnscaledNow + soundManager.GetTimeToEnd(sound) - silence));
        return sound;
    }

    /// <summary>Whether somebody speaks or cries in this voice. Another one with it had better wait, or one person would seem to be in two places.</summary>
    public bool IsHeard(PersonVoice voice)
    {
        foreach (var entry in speaking)
            if (entry.Voice == voice.Name && entry.End > Clock.UnscaledNow && soundManager.IsPlaying(entry.Sound)) return true;
        return false;
    }

    /// <summary>What is left of a voice at the listener's ear.</summary>
    internal static (float Volume, Tone Tone) Reach(Vector3 way, bool isBehindWall)
    {
        float highs = HalfwayOfHighs / (HalfwayOfHighs + way.Length());
        return isBehindWall ? (VolumeBehindWall, new(1, highs * HighsBehindWall)) : (1, new(1, highs));
    }
}
