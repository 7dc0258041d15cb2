using Halyard.Engine.Sound;
using NVorbis;
using NVorbis.Ogg;

namespace Halyard.Desktop.Sound;

/// <summary>Decodes a clip in pieces and applies its gain.</summary>
internal sealed class SoundClipReader : IDisposable
{
    /// <summary>Most samples between two packets that tell their place: a page holds at most 255 packets of 1,024.</summary>
    private const int LongestPage = 255 * 1024;

    /// <summary>Samples, 5 ms of them, in which a sound comes up that begins in its middle. Without this it would tick.</summary>
    private const int Rise = SoundClip.Rate / 200;

    private readonly SoundClip clip;
    private readonly ContainerReader file;
    private readonly StreamDecoder decoder;
    private NVorbis.Contracts.IPacketProvider packets = null!;
    private int risen = Rise;

    public SoundClipReader(SoundClip clip)
    {
        this.clip = clip;
        file = new(File.OpenRead(clip.Path), closeOnDispose: true);
        file.NewStreamCallback = found => (packets = found) != null;
        if (!file.TryInit()) throw new InvalidDataException("This is no Ogg file.");
        decoder = new(packets);
    }

    public int Channels => decoder.Channels;

    /// <summary>
    /// Goes from the beginning to a place in the clip: past most packets without decoding them, then through the rest, which is written over the buffer.
    /// The decoder's own jump never comes back from some places.
    /// </summary>
    public void Seek(long sample, Span<float> buffer)
    {
        if (sample > 0) risen = 0;
        long left = sample;
        while (sample > LongestPage && packets.PeekNextPacket() is { } packet)
        {
            // The first packet that is decoded gives no sound yet, so what follows begins at its end.
            if (packet.GranulePosition is { } end && end > sample - LongestPage)
            {
                left = sample - end;
                break;
            }
            packets.GetNextPacket().Done();
        }
        while (left > 0) left -= Decode(buffer[..(int)Math.Min(buffer.Length, left * Channels)], loops: true) / Channels;
    }

    /// <summary>Fills the array with the next samples, up to the end of the clip or, if it loops, completely. Returns their number.</summary>
    public int Read(Span<float> samples, bool loops)
    {
        int filled = Decode(samples, loops);
        foreach (ref float sample in samples[..filled]) sample *= clip.Gain;
        for (int i = 0; risen < Rise && i < filled; i += Channels, risen++)
            foreach (ref float sample in samples.Slice(i, Channels)) sample *= (float)risen / Rise;
        return filled;
    }

    public void Dispose() => file.Dispose();

    private int Decode(Span<float> samples, bool loops)
    {
        int filled = 0;
        while (filled < samples.Length)
        {
            int read = decoder.Read(samples, filled, samples.Length - filled);
            if (read == 0 && !loops) break;
            if (read == 0) decoder.SeekTo(0);
            filled += read;
        }
        return filled;
    }
}
