using System.Numerics;
using Halyard.Desktop.Windows;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Benchmarks;

/// <summary>Steady play where the city asks most of the machine. Every frame is prepared for the picture, but none is handed to the driver.</summary>
internal sealed class BusyCity : IDisposable
{
    public const string CrowdName = "A walk through the crowd of Old Moorings", FightName = "A fight with five stars", DriveName = "A drive across the city";

    private const string FastCar = "Vehicle/Car/CoupeA";

    /// <summary>150 kilometres an hour.</summary>
    private const float DriveSpeed = 150 / 3.6f;

    private const int DriveSeconds = 60;

    /// <summary>Room for all that is measured, or its growing would count as the game's garbage.</summary>
    private const int MostFrames = 5000;

    /// <summary>Number of the longest frames that are described.</summary>
    private const int ShownFrames = 10;

    /// <summary>Metres that a crash may throw it off its way, and how much of what it is off is made good in a second.</summary>
    private const float FarthestOff = 10, Correction = 8;

    /// <summary>From the middle of a lane to that of the street.</summary>
    private static readonly Vector3 BesideLane = new(-1.7f, 0.2f, 0);

    private readonly LiveGame game;
    private readonly List<PlayedFrame> frames = new(MostFrames);

    private int collectionsBefore;
    private TimeSpan pausedBefore;

    private VehicleContainer? Car => (game.Find<ICurrentActorProcessor>().GetCurrentActor() as VehicleActor)?.Held;

    private int Population => game.Find<PedestrianManager>().GetNpcCount() + game.Find<VehicleDepot>().Shown.Length;

    private BusyCity(GameWindow window, params string[] commands)
    {
        game = new(window);
        game.Enter(GameModeType.GlobalGame);
        game.Choose(LiveGame.High);
        game.Command(["freeze health on", "freeze stamina on", .. commands]);
        game.Settle();
    }

    public static bool Walk(GameWindow window)
    {
        using var city = new BusyCity(window);
        city.ScaleLimits(0.5f);
        var (half, few) = (city.MeasureWalk(), city.Population);
        city.ScaleLimits(2);
        var (usual, many) = (city.MeasureWalk(), city.Population);
        // Twice as many may cost 2.2 times as much.
        return city.Judge() & Budget.Holds($"a frame with {many} people and cars against one with {few}", usual / half, 1.1 * many / few);
    }

    public static bool Fight(GameWindow window)
    {
        using var city = new BusyCity(window, "freeze ammo on", "give Weapon/Rifle/AssaultRifle", "give Ammo/AssaultRifleAmmo 500", "teleport 289 -83 64",
            "stars", "stars", "stars", "stars", "stars", "freeze stars on");
        // Until they have come.
        city.game.Wait(10, city.game.Play);
        city.game.Act("fight 20", city.game.Play);
        for (int i = 0; i < 3; i++) city.game.Act("fight 20", city.Measure);
        return city.Judge();
    }

    public static bool Drive(GameWindow window)
    {
        using var city = new BusyCity(window, "teleport -147 -592", $"spawn {FastCar} 4");
        city.GetIn();
        city.FollowLanes();
        return city.Judge();
    }

    public void Dispose() => game.Dispose();

    /// <summary>Comes from afar, so that the streets are filled at once, walks along them and answers the milliseconds of a usual frame.</summary>
    private double MeasureWalk()
    {
        frames.Clear();
        game.Command("teleport 289 -83 64");
        game.Settle();
        game.Command("hero to -147 4.2 -592 13");
        game.Settle();
        game.Wait(20, game.Play);
        game.Act("go -120 -480 15", Measure);
        game.Act("go -147 -592 15", Measure);
        return Usual(frame => frame.Total);
    }

    private void GetIn()
    {
        game.Act("go vehicle 20", game.Play);
        game.Hold(Button.E, 0.1, game.Play);
        game.Wait(5, game.Play);
        if (Car == null) throw new InvalidOperationException("The hero has found no car.");
    }

    /// <summary>Nobody could steer at that speed, so the car is pushed along the middle of the streets, straight on wherever it can.</summary>
    private void FollowLanes()
    {
        var (car, roads) = (Car!, game.Find<IRoadManager>());
        if (!roads.GetGroundedVehicleMap().TryGetNearestRoadPoint(car.Transform.Position, out var from)) throw new InvalidOperationException("There is no street.");
        var (to, way, left) = (from!, car.Transform.Forward, 0f);
        for (int frame = 0; frame < DriveSeconds * 60; frame++)
        {
            using (game.World.Enter())
            {
                for (left -= DriveSpeed * (float)LiveGame.FrameSeconds; left <= 0; left += Vector3.Distance(from.Point, to.Point))
                    (from, to) = (to, roads.GetNextRoadPointOnTheWay(to, way, RoadMapType.CAR));
                way = (to.Point - from!.Point).Unit();
                var ahead = Rotations.Look(way);
                var off = to.Point - way * left + Vector3.Transform(BesideLane, ahead) - car.Transform.Position;
                if (off.Length() > FarthestOff) car.Transform.Place(car.Transform.Position + off, ahead);
                car.Body.Velocity = (way * DriveSpeed + off.Flat() * Correction).WithY(car.Body.Velocity.Y);
                car.Body.AngularVelocity = Vector3.UnitY * (float.DegreesToRadians(Numbers.TurnBetween(car.Transform.Rotation.ToEuler().Y,
                    ahead.ToEuler().Y)) * Correction);
                car.SetHealth(car.Status.MaxHealth);
                game.Face(ahead);
            }
            Measure();
            // The workers that bring the city get the time that a screen would give them.
            Thread.Sleep(TimeSpan.FromSeconds(LiveGame.FrameSeconds));
        }
    }

    /// <summary>Changes how many people and cars the preset allows.</summary>
    private void ScaleLimits(float factor)
    {
        var preset = game.Find<IDatabaseManager>().GetAllInfoByType<QualityConfig>()[LiveGame.High];
        foreach (string most in (string[])[nameof(preset.MaxNpcCount), nameof(preset.MaxMovingCarCount), nameof(preset.MaxParkingCarCount)])
        {
            var property = typeof(QualityConfig).GetProperty(most)!;
            property.SetValue(preset, (int)(factor * (int)property.GetValue(preset)!));
        }
    }

    private void Measure()
    {
        if (frames.Count == 0) (collectionsBefore, pausedBefore) = (GC.CollectionCount(GC.MaxGeneration), GC.GetTotalPauseDuration());
        frames.Add(game.TimedPlay());
    }

    private double Usual(Func<FrameCost, double> what) => frames.Select(frame => what(frame.Parts)).Order().ElementAt(frames.Count / 2);

    private bool Judge()
    {
        PlayedFrame[] ordered = [.. frames.OrderBy(frame => frame.Work)];
        Console.WriteLine($"  {frames.Count} frames; {GC.CollectionCount(GC.MaxGeneration) - collectionsBefore} full collections, and "
            + $"{(GC.GetTotalPauseDuration() - pausedBefore).TotalMilliseconds:0} ms stopped by all; {game.World.Report.Take()["counts"]}");
        foreach (var frame in ordered.TakeLast(ShownFrames).Reverse()) Console.WriteLine($"  one of the longest: {frame}");
        return Budget.Holds("milliseconds of the main thread in a usual frame", ordered[ordered.Length / 2].Work, 5)
            & Budget.Holds("the same in 99 frames of 100", ordered[ordered.Length * 99 / 100].Work, 10)
            & Budget.Holds("the same in the longest frame", ordered[^1].Work, 16)
            & Budget.Holds("milliseconds of physics steps", Usual(frame => frame.Step), 3)
            & Budget.Holds("milliseconds of logic", Usual(frame => frame.Logic), 4)
            & Budget.Holds("milliseconds of preparing the picture", Usual(frame => frame.Draw), 2)
            & Budget.Holds("bytes allocated in a usual frame", Usual(frame => frame.Allocated), 400)
            & Budget.Holds("the same on average", frames.Average(frame => frame.Parts.Allocated), 2000)
            & Budget.Holds("draw calls", frames.Max(frame => frame.Parts.DrawCalls), 1500)
            & Budget.Holds("megabytes at the peak, the driver's included", Budget.PeakMegabytes, 1500)
            & Budget.Holds("errors", game.World.Log.Errors, 0);
    }
}
