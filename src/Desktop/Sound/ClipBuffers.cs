using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Silk.NET.OpenAL;

namespace Halyard.Desktop.Sound;

/// <summary>Caches short clips, decoded once on a worker.</summary>
internal sealed class ClipBuffers(AL al, Log log) : IDisposable
{
    // 32-bit samples, as streams have them: the binding has no names for these formats.
    public const BufferFormat Mono = (BufferFormat)0x10010, Stereo = (BufferFormat)0x10011;

    private readonly Dictionary<SoundClip, Task<uint>> buffers = [];

    /// <summary>Whether <see cref="Get"/> waits until the clip is decoded.</summary>
    public bool IsPatient { get; set; }

    /// <summary>The buffer of a clip, or 0 while it is being decoded and for good where the file can't be read.</summary>
    public uint Get(SoundClip clip)
    {
        if (!buffers.TryGetValue(clip, out var buffer)) buffers.Add(clip, buffer = Begin(clip));
        return IsPatient || buffer.IsCompleted ? buffer.Result : 0;
    }

    public void Dispose()
    {
        foreach (var buffer in buffers.Values)
            if (buffer.Result != 0) al.DeleteBuffer(buffer.Result);
    }

    private Task<uint> Begin(SoundClip clip) => Task.Run(() => Decode(clip));

    private uint Decode(SoundClip clip)
    {
        try
        {
            using var reader = new SoundClipReader(clip);
            float[] samples = new float[clip.Samples * reader.Channels];
            reader.Read(samples, loops: false);
            uint buffer = al.GenBuffer();
            bool isMono = reader.Channels == 1;
            // What is raised above full scale needs floats; all else sounds the same in half the memory.
            if (Array.Exists(samples, sample => MathF.Abs(sample) > 1)) al.BufferData(buffer, isMono ? Mono : Stereo, samples, SoundClip.Rate);
            else
            {
                short[] halves = Array.ConvertAll(samples, sample => (short)MathF.Round(sample * short.MaxValue));
                al.BufferData(buffer, isMono ? BufferFormat.Mono16 : BufferFormat.Stereo16, halves, SoundClip.Rate);
            }
            return buffer;
        }
        catch (Exception error)
        {
            log.Error($"{clip.Path}: the sound can't be read.", error);
            return 0;
        }
    }
}
