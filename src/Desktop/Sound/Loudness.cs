namespace Halyard.Desktop.Sound;

/// <summary>
/// A soft limiter before the sound library's own one, which lets single samples through to full scale. It knows how loud every clip is about to
/// become, so the whole leans back before a heap of shots and crashes instead of after its first peak.
/// </summary>
internal sealed class Loudness
{
    /// <summary>Share of full scale that the mix may reach, and the gain by which it comes back in a frame.</summary>
    private const float Ceiling = 0.85f, Return = 1.012f;

    private float loudest, squares;

    /// <summary>The gain for the whole mix.</summary>
    public float Gain { get; private set; } = 1;

    /// <summary>Counts the highest peak of one voice in this frame.</summary>
    public void Add(float peak)
    {
        loudest = Math.Max(loudest, peak);
        squares += peak * peak;
    }

    /// <summary>Ends the frame. Peaks of different sounds hardly ever meet, so those below the highest one count by their power.</summary>
    public float Update(float gain)
    {
        float expected = gain * (loudest + MathF.Sqrt(Math.Max(0, squares - (loudest * loudest))));
        (loudest, squares) = (0, 0);
        return Gain = Math.Min(Math.Min(1, Gain * Return), Ceiling / Math.Max(expected, Ceiling));
    }
}
