using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound;

/// <summary>Throttles sounds that come fast, such as the shots and hits of a minigun: some are left out, the others are softer.</summary>
internal sealed class RapidSounds
{
    /// <summary>Seconds after which a sound that leads has its full volume again at the latest, so that his pistol keeps its force through a whole clip.</summary>
    private const double LeadingCalm = 0.5;

    /// <summary>Last times by name and by whether it led: what others fire never softens the hero's own gun.</summary>
    private readonly Dictionary<(string Name, bool Leads), double> lastTimes = [];

    /// <summary>The volume of a sound that begins now, or 0 where it is left out. One that leads loses half as much, since others make room for it.</summary>
    public float Next(string name, SoundCategory category, double now, bool leads)
    {
        if (category.Pause <= 0 && category.Calm <= 0) return 1;
        if (category.TakesTurns) name = category.Name;
        double since = now - lastTimes.GetValueOrDefault((name, leads), double.NegativeInfinity);
        if (since < category.Pause) return 0;
        lastTimes[(name, leads)] = now;
        double calm = leads ? Math.Min(category.Calm, LeadingCalm) : category.Calm;
        if (since >= calm) return 1;
        double volume = Math.Sqrt(since / calm) * Sway(now);
        return (float)(leads ? Math.Sqrt(volume) : volume);
    }

    /// <summary>A long burst swells and sinks by 4 dB every few seconds, so that it is no even wall.</summary>
    private static double Sway(double now) => 0.8 + (0.12 * Math.Sin(2.6 * now)) + (0.08 * Math.Sin(7.1 * now));
}
