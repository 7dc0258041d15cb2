namespace Halyard.Engine.Sound;

public static class Decibels
{
    /// <summary>The volume at and below which nothing is heard.</summary>
    public const float Silence = -80;

    public static float ToGain(float decibels) => decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);

    public static float FromGain(float gain) => gain <= 0.0001f ? Silence : 20 * MathF.Log10(gain);
}
