using System.Diagnostics;
using System.Numerics;
using Halyard.Desktop.Rendering;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Launch;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.World;

namespace Halyard.Benchmarks;

/// <summary>
/// Carries the hero over all quarters in real time, faster than he will ever fly, while the city is streamed as for a player. Frames are
/// played and prepared, and new meshes and pictures go to the driver, but nothing is drawn.
/// </summary>
internal sealed class CityFlight : IDisposable
{
    public const string Name = "A flight over the city";

    private const float Seconds = 180, Speed = 60, FramesPerSecond = 60;

    /// <summary>Metres round the hero within which nothing may be missing.</summary>
    private const float Sight = 300;

    /// <summary>Seconds before the flight in which what runs for the first time is compiled.</summary>
    private const float RunUp = 10;

    /// <summary>Milliseconds that a frame stays on a screen of 144 hertz, however quickly it was made.</summary>
    private const double ShortestFrame = 1000.0 / 144;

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
        Console.WriteLine($"  in the city after {clock.Elapsed.TotalSeconds:0.0} s");
        var city = world.Scenes.FindComponent<IArrivingGround>()!;
        var hero = world.Scenes.FindComponent<IPlayerManager>()!;
        long onCard = SupplyAll();
        for (float time = -RunUp; time < 0; time += 1 / FramesPerSecond) Fly(hero, time);

        var costs = new double[(int)(Seconds * FramesPerSecond)];
        int incomplete = 0;
        for (int i = 0; i < costs.Length; i++)
        {
            costs[i] = Fly(hero, i / FramesPerSecond);
            if (IsAnyMissing(city, hero.GetPlayerPosition())) incomplete++;
        }
        return Judge(costs, incomplete, onCard);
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

    /// <summary>Answers the bytes that it has cost: where a program stands in for the graphics card, the card's memory is ours.</summary>
    private long SupplyAll()
    {
        long before = Environment.WorkingSet;
        renderer.Supply(waitsForAll: true);
        return Math.Max(0, Environment.WorkingSet - before);
    }

    private bool Judge(double[] costs, int incomplete, long onCard)
    {
        Array.Sort(costs);
        double median = costs[costs.Length / 2];
        long memory = Process.GetCurrentProcess().PeakWorkingSet64;
        int slow = costs.Count(cost => cost > MostOfMedian * Math.Max(median, ShortestFrame));
        bool holds = slow == 0 && incomplete == 0 && memory - onCard < MostMemory && world.Log.Errors == 0;
        Console.WriteLine($"{Name}: {(holds ? "OK" : "FAILED")}");
        Console.WriteLine($"  {slow} of {costs.Length} frames stay on a fast screen over {MostOfMedian} times as long as most");
        Console.WriteLine($"  work of a frame: median {median:0.00} ms, 99 in 100 under {costs[costs.Length * 99 / 100]:0.00} ms, "
            + $"worst {costs[^1]:0.00} ms; {costs.Count(cost => cost > MostOfMedian * median)} over {MostOfMedian} times the median");
        Console.WriteLine($"  {incomplete} frames with something missing, {world.Log.Errors} errors, "
            + $"{memory >> 20} MB at most, of which at least {onCard >> 20} MB are the graphics driver's");
        return holds;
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
            float turn = Numbers.TurnBetween(world.Picture.MainEye?.Transform.Euler.Y ?? 0, Rotations.Look(ahead).ToEuler().Y);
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
