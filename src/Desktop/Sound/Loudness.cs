namespace Halyard.Desktop.Sound;

/// <summary>
/// A soft limiter before the sound library's own one, which lets single samples through to full scale. It knows how loud every clip is about to
/// become, so the whole leans back before a heap of shots and crashes instead of after its first peak.
/// </summary>
internal sealed class Loudness
{
    /// <summary>Share of full scale that the mix may reach, and the factor by which its gain comes back in a second.</summary>
    private const float Ceiling = 0.95f, Return = 16;

    private float beginnings, beginningSquares, loudest, squares;

    /// <summary>The gain for the whole mix.</summary>
    public float Gain { get; private set; } = 1;

    /// <summary>Counts the highest peak of one voice in this frame.</summary>
    public void Add(float peak, bool isBeginning)
    {
        if (isBeginning)
        {
            beginnings += peak;
            beginningSquares += peak * peak;
            return;
        }
        loudest = Math.Max(loudest, peak);
        squares += peak * peak;
    }

    /// <summary>
    /// Ends the frame. Peaks hardly ever meet, so below the highest one power counts; but of what begins in the same moment some do.
    /// </summary>
    public float Update(float gain, float seconds)
    {
        float together = (beginnings + MathF.Sqrt(beginningSquares)) / 2;
        float others = together > loudest ? MathF.Sqrt(squares) : loudest + MathF.Sqrt(Math.Max(0, squares - (loudest * loudest)));
        float expected = gain * (together + others);
        (beginnings, beginningSquares, loudest, squares) = (0, 0, 0, 0);
        return Gain = Math.Min(Math.Min(1, Gain * MathF.Pow(Return, seconds)), Ceiling / Math.Max(expected, Ceiling));
    }
}
