using System.Diagnostics;
using System.Numerics;
using Halyard.Desktop.Windows;
using Halyard.Engine.Maths;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Player;

namespace Halyard.Benchmarks;

/// <summary>
/// Carries the hero over all quarters in real time, faster than he will ever fly, while the city is streamed as for a player. Every frame
/// counts from the one in which the loading screen goes, and so does all the memory that the process has ever held.
/// </summary>
internal sealed class CityFlight(LiveGame game)
{
    public const string Name = "A flight over the city";

    private const float Seconds = 180, Speed = 60, FramesPerSecond = 60;

    /// <summary>Metres round the hero within which nothing may be missing.</summary>
    private const float Sight = 300;

    /// <summary>Seconds that he stands where he has arrived, and seconds from there to the beginning of his course.</summary>
    private const float Arrival = 3, Approach = 20;

    /// <summary>Milliseconds that a frame stays on a screen of 144 hertz, however quickly it was made.</summary>
    private const double ShortestFrame = 1000.0 / 144;

    private const double MostOfMedian = 3;

    private readonly Stopwatch clock = Stopwatch.StartNew();
    private readonly List<(double Second, PlayedFrame Frame)> played = [];
    private long frames;
    private int collectionsBefore;
    private double pausesBefore, longestPause;

    public static bool Run(GameWindow window)
    {
        using var game = new LiveGame(window);
        return new CityFlight(game).Run();
    }

    /// <summary>A spiral from the shore to the towers.</summary>
    private static Vector3 PlaceAt(float time)
    {
        const float outer = 950, inner = 250, shrinking = (outer - inner) / Seconds, aboveChimneys = 130, aboveTowers = 280;
        float radius = outer - shrinking * time;
        var (sin, cos) = MathF.SinCos(Speed / shrinking * MathF.Log(outer / radius));
        return new(cos * radius, Numbers.SmoothStep(aboveChimneys, aboveTowers, time / Seconds * 1.5f), sin * radius);
    }

    private bool Run()
    {
        game.Enter(GameModeType.GlobalGame);
        Console.WriteLine($"  in the city after {clock.Elapsed.TotalSeconds:0.0} s");
        (collectionsBefore, pausesBefore) = (GC.CollectionCount(GC.MaxGeneration), GC.GetTotalPauseDuration().TotalMilliseconds);
        var (city, hero) = (game.Find<IArrivingGround>(), game.Find<IPlayerManager>());
        var home = hero.GetPlayerPosition();
        int incomplete = 0;
        for (float time = -Approach - Arrival; time < Seconds; time += 1 / FramesPerSecond)
        {
            if (time >= -Approach) Carry(hero, At(time), At(time + 0.1f));
            Play();
            if (IsAnyMissing(city, hero.GetPlayerPosition())) incomplete++;
        }
        return Judge(incomplete);

        Vector3 At(float time) => time >= 0 ? PlaceAt(time) : Vector3.Lerp(PlaceAt(0), home.WithY(PlaceAt(0).Y), -time / Approach);
    }

    private bool Judge(int incomplete)
    {
        double[] costs = [.. played.Select(moment => moment.Frame.Work).Order()];
        double arrival = played.Take((int)(Arrival * FramesPerSecond)).Max(moment => moment.Frame.Work), median = costs[costs.Length / 2];
        Console.WriteLine($"  work of a frame: median {median:0.00} ms, 99 in 100 under {costs[costs.Length * 99 / 100]:0.00} ms, "
            + $"worst {costs[^1]:0.00} ms, worst of the arrival {arrival:0.00} ms");
        int collections = GC.CollectionCount(GC.MaxGeneration) - collectionsBefore;
        Console.WriteLine($"  collections of all kinds stopped the game for {GC.GetTotalPauseDuration().TotalMilliseconds:0} ms, the start included");
        var slow = played.Where(moment => moment.Frame.Work > MostOfMedian * Math.Max(median, ShortestFrame)).ToArray();
        foreach (var (second, frame) in slow) Console.WriteLine($"  slow {second:0.0} s after the arrival: {frame}");
        return Budget.Holds($"frames of {costs.Length} that stay on a fast screen over {MostOfMedian} times as long as most", slow.Length, 0)
            & Budget.Holds("frames with something missing", incomplete, 0)
            & Budget.Holds("full collections since the arrival", collections, 15)
            & Budget.Holds("milliseconds of the longest stop for collections between two frames", longestPause, 20)
            & Budget.Holds("megabytes at the peak, the driver's included", Budget.PeakMegabytes, 1500)
            & Budget.Holds("errors", game.World.Log.Errors, 0);
    }

    private static bool IsAnyMissing(IArrivingGround city, Vector3 place)
    {
        for (int degrees = 0; degrees < 360; degrees += 10)
            if (city.IsComing(place + Vector3.Transform(Vector3.UnitZ * Sight, Rotations.Yaw(degrees)))) return true;
        return false;
    }

    private void Carry(IPlayerManager hero, Vector3 place, Vector3 next)
    {
        var (world, ahead) = (game.World, Rotations.Look(next - place));
        using var _ = world.Enter();
        hero.GetPlayerTransform().Place(place, ahead);
        hero.GetCurrentPlayerPresenter().GetRigidbody()!.Velocity = Vector3.Zero;
        game.Face(ahead);
    }

    /// <summary>Waits for the next frame's turn and notes the milliseconds that it took, less those lost to other programs.</summary>
    private void Play()
    {
        frames = Math.Max(frames + 1, (long)(clock.Elapsed.TotalSeconds * FramesPerSecond));
        while (clock.Elapsed.TotalSeconds < frames / FramesPerSecond) Thread.Sleep(1);
        bool isHidden = game.World.Picture.IsCovered;
        var frame = game.TimedPlay();
        // A collection that falls between two frames delays the second one, and counts for neither.
        double pauses = GC.GetTotalPauseDuration().TotalMilliseconds, pause = pauses - pausesBefore;
        pausesBefore = pauses;
        // The loading screen may hide the first one still.
        if (isHidden) return;
        longestPause = Math.Max(longestPause, pause);
        played.Add((played.Count / FramesPerSecond, frame));
    }
}
