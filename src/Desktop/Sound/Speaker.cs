using System.Numerics;
using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Silk.NET.OpenAL;

namespace Halyard.Desktop.Sound;

/// <summary>A voice of the sound card, assigned to one voice of the world at a time.</summary>
internal sealed class Speaker(AL al, ClipBuffers buffers, StreamFeeder feeder, RoomEffects effects, SoundSpace space, Log log)
{
    /// <summary>Length in seconds from which on a clip is streamed.</summary>
    private const double LongestWhole = 9;

    /// <summary>
    /// Delay in seconds up to which a late sound still starts at its beginning: nobody hears that it is late, but all hear a missing attack.
    /// </summary>
    private const double PatienceSeconds = 0.15;

    /// <summary>Share of full scale that the files of music and of a place's air reach again and again.</summary>
    private const float StreamPeak = 0.6f;

    private const SourceFloat Radius = (SourceFloat)0x1031;

    private readonly uint source = al.GenSource();
    private ClipStream? stream;
    private long start;
    private ClipBuffers.DecodedClip? decoded;
    private bool isPaused;
    private (float Gain, Tone Tone, bool IsAnswered) heard = (1, Tone.Open, false);

    /// <summary>Samples by which the speaker is behind its voice, since the clip had to be decoded first.</summary>
    private double lag;

    /// <summary>The sample that is heard now. One that lags behind still plays its end when its voice has begun again.</summary>
    private double Heard => Voice!.Position - lag is var place && place < 0 ? place + Voice.Clip.Samples : place;

    public uint Source => source;

    public Voice? Voice { get; private set; }

    /// <summary>The frame in which the voice started. Streams of one frame are started only together, and so stay in sync.</summary>
    public long Frame { get; private set; }

    public bool IsStarted { get; private set; }

    public bool IsStream => stream != null;

    /// <summary>False while a voice is assigned or a stream is still being closed.</summary>
    public bool IsFree => Voice == null && stream is null or { IsClosed: true };

    public bool IsReady => stream?.IsReady ?? (decoded = buffers.Get(Voice!.Clip)).Buffer != 0;

    public bool FollowsItsVoice => Voice != null && Voice.Start == start;

    /// <summary>How high the voice reaches in this frame and the next; what is streamed, such as music, keeps to one height.</summary>
    public float Peak
    {
        get
        {
            if (!IsStarted || isPaused || Voice == null) return 0;
            if (stream != null) return Voice.Gain * Voice.Clip.Gain * StreamPeak;
            if (decoded is not { Peaks: { Length: > 0 } peaks }) return 0;
            int now = Math.Clamp((int)(Heard / ClipBuffers.PeakSamples), 0, peaks.Length - 1);
            // What comes from the front is shared by both ears.
            float side = Voice.Clip.IsStereo ? 1 : MathF.Sqrt((1 + MathF.Abs(Voice.Direction.X)) / 2);
            return Voice.Gain * side * Math.Max(peaks[now], peaks[Math.Min(now + 1, peaks.Length - 1)]);
        }
    }

    /// <summary>Whether the voice has just become audible. A loop that starts over doesn't count.</summary>
    public bool IsBeginning { get; private set; }

    /// <summary>Position in the clip at which to start now.</summary>
    private long Place => (long)(Voice!.Position - Voice.From < PatienceSeconds * SoundClip.Rate ? Voice.From : Voice.Position);

    public void Take(Voice voice, long frame)
    {
        (Voice, start, Frame) = (voice, voice.Start, frame);
        IsStarted = false;
        isPaused = false;
        lag = 0;
        stream = null;
        al.SetSourceProperty(source, SourceBoolean.SourceRelative, true);
        if (voice.Clip.Seconds <= LongestWhole) return;
        al.SetSourceProperty(source, SourceInteger.Buffer, 0);
        al.SetSourceProperty(source, SourceBoolean.Looping, false);
        // A source that has been stopped takes all that is queued for played already, and its first second would be lost.
        al.SourceRewind(source);
        stream = new(al, source, voice.Clip, Place, log) { Loops = voice.Loops };
        feeder.Add(stream);
    }

    /// <summary>Prepares the voice to be started together with others.</summary>
    public void Prepare()
    {
        IsStarted = true;
        Follow();
        if (stream != null)
        {
            stream.IsRunning = true;
            return;
        }
        al.SetSourceProperty(source, SourceInteger.Buffer, (int)decoded!.Buffer);
        al.SetSourceProperty(source, SourceInteger.SampleOffset, (int)Place);
        lag = Voice!.Position - Place;
        IsBeginning = true;
    }

    /// <summary>Updates volume, pitch and position.</summary>
    public void Follow()
    {
        if (!IsStarted || Voice is not { } voice) return;
        IsBeginning &= Heard - voice.From < ClipBuffers.PeakSamples;
        al.SetSourceProperty(source, SourceFloat.Gain, voice.Gain);
        al.SetSourceProperty(source, SourceFloat.Pitch, Math.Max(voice.Pitch, 0.01f));
        if (stream != null) stream.Loops = voice.Loops;
        else al.SetSourceProperty(source, SourceBoolean.Looping, voice.Loops);
        Point(voice.Direction);
        Filter(voice);
        if (isPaused == voice.IsPaused) return;
        isPaused = voice.IsPaused;
        stream?.IsRunning = !isPaused;
        if (isPaused) al.SourcePause(source);
        else al.SourcePlay(source);
    }

    public void Leave()
    {
        stream?.Leave();
        if (IsStarted) al.SourceStop(source);
        Voice = null;
    }

    public void Dispose()
    {
        al.SetSourceProperty(source, SourceInteger.Buffer, 0);
        al.DeleteSource(source);
    }

    private void Filter(Voice from)
    {
        var around = from.Source.Bus.IsInWorld ? space.Acoustics : Acoustics.Open;
        var wanted = (around.Direct, around.Tone * from.Tone, around.Reverb > 0);
        if (wanted == heard) return;
        heard = wanted;
        effects.Apply(source, around.Direct, around.Tone * from.Tone, around.Reverb > 0);
    }

    private void Point(Vector3 direction)
    {
        float focus = direction.Length();
        if (focus < 0.01f)
        {
            al.SetSourceProperty(source, SourceVector3.Position, 0, 0, 0);
            al.SetSourceProperty(source, Radius, 0);
            return;
        }
        // The library looks along -z. A large sound one metre away comes from all around it.
        direction /= focus;
        al.SetSourceProperty(source, SourceVector3.Position, direction.X, direction.Y, -direction.Z);
        al.SetSourceProperty(source, Radius, Math.Max(0, (1 - focus) / focus));
    }
}
