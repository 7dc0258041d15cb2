using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Silk.NET.OpenAL;

namespace Halyard.Desktop.Sound;

/// <summary>Plays a world's voices on the sound card. The world never waits for it.</summary>
internal sealed unsafe class SoundPlayer : IDisposable
{
    /// <summary>Number of voices on the sound card: more than an ear can tell apart.</summary>
    public const int MostVoices = 64;

    private const int MillisecondsBetweenLooks = 1000;

    private readonly SoundSpace space;
    private readonly SoundDevice device;
    private readonly ClipBuffers buffers;
    private readonly StreamFeeder feeder = new();
    private readonly RoomEffects effects;
    private readonly Speaker[] speakers = new Speaker[MostVoices];
    private readonly Log log;
    private readonly Loudness loudness = new();
    private long frame;
    private long lastLook;
    private bool isLost;

    public SoundPlayer(SoundSpace space, SoundDevice device, Log log)
    {
        (this.space, this.device, this.log) = (space, device, log);
        buffers = new(device.Al, log);
        effects = new(device);
        for (int i = 0; i < speakers.Length; i++) speakers[i] = new(device.Al, buffers, feeder, effects, space, log);
        SetGain(1);
    }

    /// <summary>Waits for clips to be decoded rather than starting them late, for mixing faster than in real time.</summary>
    public bool WaitsForClips
    {
        set => buffers.IsPatient = value;
    }

    /// <summary>Pauses all sounds, as while the player looks elsewhere.</summary>
    public bool IsPaused
    {
        set => device.IsPaused = value;
    }

    /// <summary>Updates the sound card. Called once a frame, after the world's own update.</summary>
    /// <param name="seconds">Since the last call.</param>
    public void Update(double seconds)
    {
        frame++;
        LookAfterCard();
        effects.Update(space.Acoustics);
        foreach (var speaker in speakers)
        {
            if (speaker.Voice == null) continue;
            if (speaker.FollowsItsVoice) speaker.Follow();
            else speaker.Leave();
        }
        var voices = space.Voices;
        for (int i = 0; i < voices.Count; i++)
            if (voices[i].Gain > 0 && Find(voices[i]) == null) FindRoom(voices[i])?.Take(voices[i], frame);
        StartTogether((float)seconds);
    }

    /// <summary>Waits until long clips are decoded ahead, for mixing faster than in real time.</summary>
    public void CatchUp() => feeder.CatchUp();

    public void Dispose()
    {
        foreach (var speaker in speakers)
            if (speaker.Voice != null) speaker.Leave();
        feeder.Dispose();
        foreach (var speaker in speakers) speaker.Dispose();
        effects.Dispose();
        buffers.Dispose();
        device.Dispose();
    }

    private void LookAfterCard()
    {
        if (isLost || Environment.TickCount64 - lastLook < MillisecondsBetweenLooks) return;
        lastLook = Environment.TickCount64;
        // Going over to another one at once can block for ever in some sound servers, so that waits for the next start.
        isLost = !device.IsConnected;
        if (isLost) log.Info("The sound card is gone: the game runs silent until it is started again.");
    }

    private Speaker? Find(Voice voice)
    {
        foreach (var speaker in speakers)
            if (speaker.Voice == voice) return speaker;
        return null;
    }

    /// <summary>Finds a free speaker, or that of the least important voice if this one has a higher priority.</summary>
    private Speaker? FindRoom(Voice voice)
    {
        Speaker? least = null;
        foreach (var speaker in speakers)
        {
            if (speaker.IsFree) return speaker;
            // A stream needs a moment to end, so it is no help to somebody in a hurry.
            if (speaker.Voice == null || speaker.IsStream) continue;
            if (least == null || Importance(speaker.Voice) < Importance(least.Voice!)) least = speaker;
        }
        if (least == null || Importance(least.Voice!) >= Importance(voice)) return null;
        least.Leave();
        return least;
    }

    private static float Importance(Voice voice) => voice.Source.Priority + Math.Min(voice.Gain, 0.99f);

    private void StartTogether(float seconds)
    {
        uint* ready = stackalloc uint[MostVoices];
        int count = 0;
        foreach (var speaker in speakers)
        {
            if (speaker.Voice == null || speaker.IsStarted || speaker.Voice.IsPaused || !speaker.IsReady || !IsGroupReady(speaker)) continue;
            speaker.Prepare();
            ready[count++] = speaker.Source;
        }
        LeanBack(seconds);
        if (count > 0) device.Al.SourcePlay(count, ready);
    }

    /// <summary>Keeps the whole below full scale, with what is about to begin.</summary>
    private void LeanBack(float seconds)
    {
        foreach (var speaker in speakers) loudness.Add(speaker.Peak, speaker.IsBeginning);
        float before = loudness.Gain;
        if (loudness.Update(Decibels.ToGain(space.Mixer.Gain), seconds) != before) SetGain(loudness.Gain);
    }

    private void SetGain(float share) => device.Al.SetListenerProperty(ListenerFloat.Gain, share * Decibels.ToGain(space.Mixer.Gain));

    private bool IsGroupReady(Speaker speaker)
    {
        if (!speaker.IsStream) return true;
        foreach (var other in speakers)
            if (other.Voice != null && other.IsStream && !other.IsStarted && other.Frame == speaker.Frame && !other.IsReady) return false;
        return true;
    }
}
