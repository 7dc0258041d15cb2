using Halyard.Engine;

namespace Halyard.Game.Launch;

/// <summary>
/// The values that scripts may always ask for. A subject that is running puts its own in their place; until then there is nothing
/// to tell.
/// </summary>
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
