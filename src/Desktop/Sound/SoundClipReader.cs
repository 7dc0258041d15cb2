using Halyard.Engine.Sound;
using NVorbis;

namespace Halyard.Desktop.Sound;

/// <summary>Decodes a clip in pieces and applies its gain.</summary>
internal sealed class SoundClipReader(SoundClip clip) : IDisposable
{
    private readonly VorbisReader vorbis = new(clip.Path);

    public int Channels => vorbis.Channels;

    /// <summary>
    /// Decodes on to a place without keeping anything, for at most some seconds of sound at a time. Returns what is left to go. The decoder's own jump into
    /// the middle of a clip never comes back from some places.
    /// </summary>
    public long Pass(long samplesToGo)
    {
        const int secondsAtOnce = 10;
        var passed = new float[SoundClip.Rate * Channels];
        for (int i = 0; i < secondsAtOnce && samplesToGo > 0; i++)
            samplesToGo -= Read(passed.AsSpan(0, (int)Math.Min(passed.Length, samplesToGo * Channels)), loops: true) / Channels;
        return samplesToGo;
    }

    /// <summary>Fills the array with the next samples, up to the end of the clip or, if it loops, completely. Returns their number.</summary>
    public int Read(Span<float> samples, bool loops)
    {
        int filled = 0;
        while (filled < samples.Length)
        {
            int read = vorbis.ReadSamples(samples[filled..]);
            if (read == 0 && !loops) break;
            if (read == 0) vorbis.SeekTo(0);
            filled += read;
        }
        foreach (ref float sample in samples[..filled]) sample *= clip.Gain;
        return filled;
    }

    public void Dispose() => vorbis.Dispose();
}
