using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Silk.NET.OpenAL;

namespace Halyard.Desktop.Sound;

/// <summary>
/// Streams a long clip that is decoded while it plays. Only the feeding thread touches its file and its queue; the main thread starts and stops the
/// source and tells when it is done with it.
/// </summary>
internal sealed unsafe class ClipStream(AL al, uint source, SoundClip clip, long start, Log log)
{
    /// <summary>Number and size of the queued buffers. One second in all: longer than any frame that the game may drop.</summary>
    private const int Pieces = 4, SamplesInPiece = SoundClip.Rate / 4;

    private readonly Stack<uint> free = new();
    private readonly float[] samples = new float[SamplesInPiece * (clip.IsStereo ? 2 : 1)];
    private SoundClipReader? reader;
    private bool isAtEnd;
    private bool hasFailed;
    private volatile bool isReady;
    private volatile bool isRunning;
    private volatile bool isLeft;
    private volatile bool isClosed;

    /// <summary>Whether enough is decoded to start.</summary>
    public bool IsReady => isReady;

    /// <summary>Set while it should play, so that a queue that ran dry starts again.</summary>
    public bool IsRunning
    {
        set => isRunning = value;
    }

    public bool Loops { get; set; }

    /// <summary>Whether the source is free again.</summary>
    public bool IsClosed => isClosed;

    public void Leave()
    {
        isRunning = false;
        isLeft = true;
    }

    /// <summary>Refills the queue. Called repeatedly by the feeding thread. False when the stream is over.</summary>
    public bool Feed()
    {
        try
        {
            if (!isLeft && !hasFailed) Fill();
        }
        catch (Exception error)
        {
            log.Error($"{clip.Path}: the sound can't be read.", error);
            hasFailed = true;
            isReady = true;
        }
        if (!isLeft) return true;
        Close();
        return false;
    }

    private void Fill()
    {
        if (reader == null) Open();
        TakeBack();
        while (free.Count > 0 && !isAtEnd && !isLeft)
        {
            int read = reader!.Read(samples, Loops);
            isAtEnd = read < samples.Length;
            if (read == 0) break;
            uint buffer = free.Pop();
            fixed (float* data = samples)
                al.BufferData(buffer, clip.IsStereo ? ClipBuffers.Stereo : ClipBuffers.Mono, data, read * sizeof(float), SoundClip.Rate);
            al.SourceQueueBuffers(source, 1, &buffer);
        }
        isReady = true;
        al.GetSourceProperty(source, GetSourceInteger.SourceState, out int state);
        al.GetSourceProperty(source, GetSourceInteger.BuffersQueued, out int queued);
        if (isRunning && queued > 0 && state == (int)SourceState.Stopped) al.SourcePlay(source);
    }

    private void Open()
    {
        reader = new(clip);
        reader.Seek(start, samples);
        for (int i = 0; i < Pieces; i++) free.Push(al.GenBuffer());
    }

    private void TakeBack()
    {
        al.GetSourceProperty(source, GetSourceInteger.BuffersProcessed, out int done);
        for (; done > 0; done--)
        {
            uint buffer;
            al.SourceUnqueueBuffers(source, 1, &buffer);
            free.Push(buffer);
        }
    }

    private void Close()
    {
        al.SourceStop(source);
        TakeBack();
        while (free.TryPop(out uint buffer)) al.DeleteBuffer(buffer);
        reader?.Dispose();
        isClosed = true;
    }
}
