using System.Diagnostics;
using System.Numerics;
using Halyard.Desktop.Rendering;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Launch;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.World;

namespace Halyard.Benchmarks;

/// <summary>
/// Carries the hero over all quarters in real time, faster than he will ever fly, while the city is streamed as for a player. Frames are
/// played and prepared for drawing, but not handed to the driver.
/// </summary>
internal sealed class CityFlight : IDisposable
{
    public const string Name = "A flight over the city";

    private const float Seconds = 180, Speed = 60, FramesPerSecond = 60;

    /// <summary>Metres round the hero within which nothing may be missing.</summary>
    private const float Sight = 300;

    private const double MostOfMedian = 3;
    private const long MostMemory = 1500L << 20;

    private readonly World world = new Launcher().Start("GlobalGame", waits: false);
    private readonly SceneRenderer renderer;
    private readonly Stopwatch clock = Stopwatch.StartNew();
    private long frames;

    public CityFlight(GameWindow window) => renderer = new(window.Gl, world);

    public bool Run()
    {
        while (world.Scenes.FindComponent<IArrivingGround>() == null) Play();
        var city = world.Scenes.FindComponent<IArrivingGround>()!;
        var hero = world.Scenes.FindComponent<IPlayerManager>()!;
        // What is loaded and compiled once does not count.
        for (float time = -10; time < 0; time += 1 / FramesPerSecond) Fly(hero, time);

        var costs = new List<double>((int)(Seconds * FramesPerSecond));
        int incomplete = 0, collections = GC.CollectionCount(0);
        var paused = GC.GetTotalPauseDuration();
        long allocated = GC.GetTotalAllocatedBytes();
        while (costs.Count < costs.Capacity)
        {
            costs.Add(Fly(hero, costs.Count / FramesPerSecond));
            if (IsAnyMissing(city, hero.GetPlayerPosition())) incomplete++;
        }

        costs.Sort();
        double median = costs[costs.Count / 2];
        long memory = Process.GetCurrentProcess().PeakWorkingSet64;
        int slow = costs.Count(cost => cost > MostOfMedian * median);
        bool holds = slow == 0 && incomplete == 0 && memory < MostMemory && world.Log.Errors == 0;
        Console.WriteLine($"{Name}: {slow} of {costs.Count} frames over {MostOfMedian} times the median {(holds ? "OK" : "TOO SLOW")}");
        Console.WriteLine($"  median {median:0.00} ms, 99 in 100 under {costs[costs.Count * 99 / 100]:0.00} ms, worst {costs[^1]:0.00} ms");
        Console.WriteLine($"  {incomplete} frames with something missing, {memory >> 20} MB at most, {world.Log.Errors} errors");
        Console.WriteLine($"  {GC.GetTotalAllocatedBytes() - allocated >> 20} MB allocated by all threads; "
            + $"{GC.CollectionCount(0) - collections} collections held them for {(GC.GetTotalPauseDuration() - paused).TotalMilliseconds:0} ms");
        return holds;
    }

    public void Dispose()
    {
        renderer.Dispose();
        world.Dispose();
    }

    /// <summary>A spiral from the shore to the towers.</summary>
    private static Vector3 PlaceAt(float time)
    {
        const float outer = 950, inner = 250, shrinking = (outer - inner) / Seconds, aboveChimneys = 130, aboveTowers = 280;
        float radius = outer - shrinking * time;
        var (sin, cos) = MathF.SinCos(Speed / shrinking * MathF.Log(outer / radius));
        return new(cos * radius, Numbers.SmoothStep(aboveChimneys, aboveTowers, time / Seconds * 1.5f), sin * radius);
    }

    private static bool IsAnyMissing(IArrivingGround city, Vector3 place)
    {
        for (int degrees = 0; degrees < 360; degrees += 10)
            if (city.IsComing(place + Vector3.Transform(Vector3.UnitZ * Sight, Rotations.Yaw(degrees)))) return true;
        return false;
    }

    private double Fly(IPlayerManager hero, float time)
    {
        Vector3 place = PlaceAt(time), ahead = PlaceAt(time + 0.1f) - place;
        using (world.Enter())
        {
            hero.GetPlayerTransform().Place(place, Rotations.Look(ahead));
            hero.GetCurrentPlayerPresenter().GetRigidbody()!.Velocity = Vector3.Zero;
            float turn = Numbers.TurnBetween(world.Scenes.FindComponent<ICameraManager>()!.GetGameCameraRotation().ToEuler().Y, Rotations.Look(ahead).ToEuler().Y);
            world.Input.TurnView(new(turn * 0.05f, 0));
        }
        return Play();
    }

    /// <summary>Waits for the next frame's turn and answers the milliseconds that it took.</summary>
    private double Play()
    {
        frames = Math.Max(frames + 1, (long)(clock.Elapsed.TotalSeconds * FramesPerSecond));
        while (clock.Elapsed.TotalSeconds < frames / FramesPerSecond) Thread.SpinWait(100);
        long start = Stopwatch.GetTimestamp();
        world.Frame(1 / FramesPerSecond);
        renderer.Prepare(1920, 1080);
        renderer.Supply(waitsForAll: false);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
