using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound;

/// <summary>Throttles sounds that come fast, such as the shots and hits of a minigun: some are left out, the others are softer.</summary>
internal sealed class RapidSounds
{
    private readonly Dictionary<string, double> lastTimes = [];

    /// <summary>The volume of a sound that begins now, or 0 where it is left out.</summary>
    public float Next(string name, SoundCategory category, double now)
    {
        if (category.Pause <= 0 && category.Calm <= 0) return 1;
        if (category.TakesTurns) name = category.Name;
        double since = now - lastTimes.GetValueOrDefault(name, double.NegativeInfinity);
        if (since < category.Pause) return 0;
        lastTimes[name] = now;
        return since < category.Calm ? (float)(Math.Sqrt(since / category.Calm) * Sway(now)) : 1;
    }

    /// <summary>A long burst swells and sinks by 4 dB every few seconds, so that it is no even wall.</summary>
    private static double Sway(double now) => 0.8 + (0.12 * Math.Sin(2.6 * now)) + (0.08 * Math.Sin(7.1 * now));
}
