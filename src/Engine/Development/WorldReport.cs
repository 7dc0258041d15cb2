/*
 * Registers the engine's entries with the world's report as functions, so a value is worked out
 * only when Report.Take reads its entry, and it shows the state at that moment. Object counts come
 * from walking the scene trees. Frame figures come from sorted copies of the costs that FrameTimes
 * keeps, from which medians, 95th percentiles and maxima are picked.
 */
using System.Text.Json.Nodes;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Development;

/// <summary>The report's entries about the engine itself, which every world has.</summary>
internal static class WorldReport
{
    public static void AddTo(World world)
    {
        var report = world.Report;
        report.Add("time", () => Report.Round(world.Clock.Now, 3));
        report.Add("seed", () => world.Seed);
        report.Add("date", () => DateCommand.Text(world.Calendar));
        report.Add("scene", () => world.Scenes.Active.Name);
        report.Add("paused", () => world.Clock.Scale == 0);
        report.Add("errors", () => world.Log.Errors);
        report.Add("counts.objects", () => CountObjects(world));
        // Without a main eye the entry stays in the report with the value null.
        report.Add("camera.position", () => world.Picture.MainEye is { } eye ? Report.Of(eye.Transform.Position) : null);
        report.Add("camera.yaw", () => world.Picture.MainEye is { } eye ? Report.Round(eye.Transform.Euler.Y, 1) : null);
        report.Add("frame", () => Frame(world.Times));
    }

    private static int CountObjects(World world)
    {
        int count = Count(world.Scenes.Kept.Roots);
        foreach (var scene in world.Scenes.All) count += Count(scene.Roots);
        return count;
    }

    private static int Count(IReadOnlyList<SceneObject> objects)
    {
        // The list's length covers this level and the recursion those below: one root with two
        // childless children gives 1 + 2 = 3.
        int count = objects.Count;
        foreach (var each in objects) count += Count(each.Children);
        return count;
    }

    private static JsonObject Frame(FrameTimes times) => new()
    {
        ["step"] = Spread(times, static cost => cost.Step),
        ["logic"] = Spread(times, static cost => cost.Logic),
        ["draw"] = Spread(times, static cost => cost.Draw),
        ["total"] = Spread(times, static cost => cost.Total),
        ["allocated"] = Share(Sorted(times, static cost => cost.Allocated), 0.5),
        ["drawCalls"] = Most(times, static cost => cost.DrawCalls),
        ["triangles"] = Most(times, static cost => cost.Triangles),
    };

    /// <summary>
    /// The maximum over the last frames: they differ by how much of the reflections they renew, and a budget must hold for the dearest.
    /// </summary>
    private static long Most(FrameTimes times, Func<FrameCost, double> value) => (long)Sorted(times, value).Append(value(times.Current)).Max();

    private static JsonObject Spread(FrameTimes times, Func<FrameCost, double> value)
    {
        double[] sorted = Sorted(times, value);
        return new() { ["median"] = Share(sorted, 0.5), ["p95"] = Share(sorted, 0.95) };
    }

    /// <summary>
    /// Copies one value of each finished frame, so that sorting leaves the ring buffer in its
    /// order. The current frame is not among them, which is why the maximum appends it.
    /// </summary>
    private static double[] Sorted(FrameTimes times, Func<FrameCost, double> value)
    {
        double[] sorted = new double[times.Count];
        for (int i = 0; i < sorted.Length; i++) sorted[i] = value(times[i]);
        Array.Sort(sorted);
        return sorted;
    }

    /// <summary>
    /// The index is cut to a whole number, so the result is a measured value and not a mean of two:
    /// of 300 frames the median is at index 149 and p95 at 284. Before the first finished frame
    /// there is nothing to pick, and the result is 0.
    /// </summary>
    private static double Share(double[] sorted, double share) => sorted.Length == 0 ? 0 : Report.Round(sorted[(int)(share * (sorted.Length - 1))], 3);
}
