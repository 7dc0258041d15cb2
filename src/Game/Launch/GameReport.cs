using Halyard.Engine;

namespace Halyard.Game.Launch;

/// <summary>Default values of the report's entries, which a running subject replaces.</summary>
internal static class GameReport
{
    public static void AddTo(World world)
    {
        var report = world.Report;
        report.Add("screen", () => null);
        report.Add("hero", () => null);
        report.Add("money", () => 0);
        report.Add("counts.vehicles", () => 0);
    }
}
