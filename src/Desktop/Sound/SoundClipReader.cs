using Halyard.Engine.Sound;
using NVorbis;

namespace Halyard.Desktop.Sound;

/// <summary>Decodes a clip in pieces and applies its gain.</summary>
internal sealed class SoundClipReader(SoundClip clip) : IDisposable
{
    private readonly VorbisReader vorbis = new(clip.Path);

    public int Channels => vorbis.Channels;

    public void Seek(long sample) => vorbis.SeekTo(sample);

    /// <summary>Fills the array with the next samples, up to the end of the clip or, if it loops, completely. Returns their number.</summary>
    public int Read(Span<float> samples, bool loops)
    {
        int filled = 0;
        while (filled < samples.Length)
        {
            int read = vorbis.ReadSamples(samples[filled..]);
            if (read == 0 && !loops) break;
            if (read == 0) Seek(0);
            filled += read;
        }
        foreach (ref float sample in samples[..filled]) sample *= clip.Gain;
        return filled;
    }

    public void Dispose() => vorbis.Dispose();
}
