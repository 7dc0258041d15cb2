namespace Halyard.Engine.Sound;

/// <summary>An equaliser: gains as factors at 250 Hz and at 5 kHz. What lies beyond them is changed up to twice as much in decibels.</summary>
public readonly record struct Tone(float Lows, float Highs)
{
    public static readonly Tone Open = new(1, 1), Telephone = new(0.6f, 0.2f);

    public static Tone operator *(Tone a, Tone b) => new(a.Lows * b.Lows, a.Highs * b.Highs);
}

/// <summary>What the surroundings of the listener do to the sounds of the world.</summary>
/// <param name="Reverb">Gain of the reverberation; 0 in the open.</param>
/// <param name="Seconds">Time in which it decays by 60 dB.</param>
/// <param name="Direct">Gain of the sound itself.</param>
/// <param name="Tone">The filter in front of all of it, as under water.</param>
public readonly record struct Acoustics(float Reverb, float Seconds, float Direct, Tone Tone)
{
    public static readonly Acoustics Open = new(0, 1, 1, Tone.Open);

    public static Acoustics Lerp(Acoustics a, Acoustics b, float share) => new(
        float.Lerp(a.Reverb, b.Reverb, share), float.Lerp(a.Seconds, b.Seconds, share), float.Lerp(a.Direct, b.Direct, share),
        new(float.Lerp(a.Tone.Lows, b.Tone.Lows, share), float.Lerp(a.Tone.Highs, b.Tone.Highs, share)));
}
