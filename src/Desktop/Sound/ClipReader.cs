using Halyard.Engine.Sound;
using NVorbis;

namespace Halyard.Desktop.Sound;

/// <summary>Decodes a recording piece by piece, as loud as its kind of sound has to be.</summary>
internal sealed class ClipReader(SoundClip clip) : IDisposable
{
    private readonly VorbisReader vorbis = new(clip.Path);

    public int Channels => vorbis.Channels;

    public void Seek(long sample) => vorbis.SeekTo(sample);

    /// <summary>Fills as much of the array as the clip still holds, or all of it where the clip begins anew at its end.</summary>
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
