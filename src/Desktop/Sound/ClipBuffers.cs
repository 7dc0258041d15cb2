using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Silk.NET.OpenAL;

namespace Halyard.Desktop.Sound;

/// <summary>Caches short clips, decoded once on a worker.</summary>
internal sealed class ClipBuffers(AL al, Log log) : IDisposable
{
    // 32-bit samples, as streams have them: the binding has no names for these formats.
    public const BufferFormat Mono = (BufferFormat)0x10010, Stereo = (BufferFormat)0x10011;

    /// <summary>Samples over which a clip's peaks are noted: about a frame.</summary>
    public const int PeakSamples = 1024;

    private static readonly DecodedClip Silent = new(0, []);
    private readonly Dictionary<SoundClip, Task<DecodedClip>> buffers = [];

    /// <summary>A clip in the memory of the sound library, and how high it reaches in each <see cref="PeakSamples"/>.</summary>
    public sealed record DecodedClip(uint Buffer, float[] Peaks);

    /// <summary>Whether <see cref="Get"/> waits until the clip is decoded.</summary>
    public bool IsPatient { get; set; }

    /// <summary>The decoded clip; its buffer is 0 while it is being decoded and for good where the file can't be read.</summary>
    public DecodedClip Get(SoundClip clip)
    {
        if (!buffers.TryGetValue(clip, out var buffer)) buffers.Add(clip, buffer = Begin(clip));
        return IsPatient || buffer.IsCompleted ? buffer.Result : Silent;
    }

    public void Dispose()
    {
        foreach (var buffer in buffers.Values)
            if (buffer.Result.Buffer != 0) al.DeleteBuffer(buffer.Result.Buffer);
    }

    private Task<DecodedClip> Begin(SoundClip clip) => Task.Run(() => Decode(clip));

    private DecodedClip Decode(SoundClip clip)
    {
        try
        {
            using var reader = new SoundClipReader(clip);
            float[] samples = new float[clip.Samples * reader.Channels];
            reader.Read(samples, loops: false);
            uint buffer = al.GenBuffer();
            float[] peaks = FindPeaks(samples, PeakSamples * reader.Channels);
            bool isMono = reader.Channels == 1;
            // What is raised above full scale needs floats; all else sounds the same in half the memory.
            if (Array.Exists(peaks, peak => peak > 1)) al.BufferData(buffer, isMono ? Mono : Stereo, samples, SoundClip.Rate);
            else
            {
                short[] halves = Array.ConvertAll(samples, sample => (short)MathF.Round(sample * short.MaxValue));
                al.BufferData(buffer, isMono ? BufferFormat.Mono16 : BufferFormat.Stereo16, halves, SoundClip.Rate);
            }
            return new(buffer, peaks);
        }
        catch (Exception error)
        {
            log.Error($"{clip.Path}: the sound can't be read.", error);
            return Silent;
        }
    }

    private static float[] FindPeaks(float[] samples, int length)
    {
        float[] peaks = new float[(samples.Length + length - 1) / length];
        for (int i = 0; i < samples.Length; i++) peaks[i / length] = Math.Max(peaks[i / length], Math.Abs(samples[i]));
        return peaks;
    }
}
