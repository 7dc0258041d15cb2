using Halyard.Desktop.Windows;
using Halyard.Engine.Input;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Benchmarks;

/// <summary>
/// Plays in a real window and in real time as a person does: on foot, at the wheel, in fights, in the air and in menus, over and over. Every frame is
/// drawn and shown, and ends up in a graph.
/// </summary>
internal sealed class WindowPlay : IDisposable
{
    public const string Name = "Play in a window";

    private const string Graph = "artifacts/frames.png";

    /// <summary>Small, since the software rasteriser paints it with the same cores.</summary>
    private const int Width = 640, Height = 360;

    private const double MostSecondsToGetIn = 10;

    /// <summary>Minutes after a loading screen at which nothing of its garbage should be left.</summary>
    private const double MinutesToSettle = 0.5;

    private readonly GameWindow window = new("Benchmark", Width, Height, isOffscreen: false);
    private readonly LiveGame game;
    private readonly FrameChart chart = new();
    private LoadingPictures loading = new();
    private readonly double minutes;
    private double coveredAt;
    private bool fitsMemory = true;

    private WindowPlay(double minutes)
    {
        this.minutes = minutes;
        game = new(window, isShown: true);
        game.World.Companion<Lessons>().AreForNewPlayers = false;
        var show = game.World.Interlude.Show!;
        game.World.Interlude.Show = () =>
        {
            double start = LiveGame.OwnTime();
            show();
            loading.Add(drawing: LiveGame.OwnTime() - start);
        };
    }

    private bool IsAtWheel => game.Find<ICurrentActorProcessor>().GetCurrentActor() is DrivingActor;

    public static bool Run(double minutes)
    {
        using var play = new WindowPlay(minutes);
        return play.Play();
    }

    public void Dispose()
    {
        game.Dispose();
        window.Dispose();
    }

    private bool Play()
    {
        try
        {
            // The program's first frame is that of its start, whose screen moves by itself.
            Begin("menu");
            game.Wait(1, Show);
            loading = new();
            while (true) PlayRound();
        }
        catch (OperationCanceledException)
        {
            // The time is over, or somebody has closed the window.
        }
        chart.Save(Graph);
        Console.WriteLine($"  {chart.Minutes:0.0} minutes; {Graph} shows all frames");
        Console.WriteLine($"  the longest that one picture of a loading screen stood: {loading.LongestStanding:0} ms, with all that the driver compiled and drew");
        return chart.Judge() & JudgePeak() & fitsMemory
            & Budget.Holds("milliseconds of work between two pictures of a loading screen", loading.LongestWork, LoadingPictures.Noticed)
            & Budget.Holds("errors", game.World.Log.Errors, 0);
    }

    private void PlayRound()
    {
        Begin("arrival");
        Enter(GameModeType.GlobalGame);
        game.Choose(LiveGame.Low);
        game.Command("freeze health on", "freeze stamina on", "freeze ammo on", "give Weapon/Rifle/AssaultRifle", "give Ammo/AssaultRifleAmmo 500",
            // Whoever runs people over is soon pulled out of his car and arrested, and that would be the end of the round.
            "stars reset", "freeze stars on");

        Begin("on foot");
        game.Command("teleport -147 -592");
        game.Act("go -120 -480 30", Show);
        game.Act("go -147 -592 30", Show);

        Begin("at the wheel");
        game.Command("spawn Vehicle/Car/CoupeA 4");
        GetIn();
        game.Act("go 289 -83 60 quick", Show);
        // Whoever was thrown out on the way would take up something else with that key.
        if (IsAtWheel) game.Hold(Button.E, 0.1, Show);
        game.Wait(3, Show);

        Begin("in a fight");
        game.Command("teleport 289 -83 64", "freeze stars off", "stars", "stars", "stars", "freeze stars on");
        game.Wait(5, Show);
        game.Act("fight 50", Show);
        game.Command("freeze stars off", "stars reset", "freeze stars on");

        Begin("in the air");
        game.Command("teleport 56 392 120", "spawn Vehicle/Special/Helicopter 8");
        GetIn();
        game.Hold(Button.Space, 5, Show);
        game.Hold(Button.W, 30, Show);

        Begin("menu");
        foreach (var button in (ReadOnlySpan<Button>)[Button.Escape, Button.Escape, Button.M, Button.Escape])
        {
            game.Hold(button, 0.1, Show);
            game.Wait(3, Show);
        }
        Enter(GameModeType.None);
        game.Wait(5, Show);
    }

    private void GetIn()
    {
        game.Wait(1, Show);
        game.Act("go vehicle 20", Show);
        game.Hold(Button.E, 0.1, Show);
        for (double end = game.World.Clock.UnscaledNow + MostSecondsToGetIn; !IsAtWheel && game.World.Clock.UnscaledNow < end;) Show();
        if (!IsAtWheel) Console.WriteLine("  The hero has not got in.");
    }

    private void Enter(string mode)
    {
        game.Start(mode);
        do Show();
        while (game.World.Picture.IsCovered);
    }

    private void Begin(string scene)
    {
        chart.Begin(scene);
        Console.WriteLine($"  {chart.Minutes:0.0} min: {scene}");
    }

    private void Show()
    {
        double before = chart.Minutes;
        var frame = game.Show();
        chart.Add(frame, game.World.Picture.IsCovered);
        if (game.World.Picture.IsCovered) loading.Add(drawing: frame.Work - frame.Parts.Total);
        else loading.Skip();
        if (game.World.Picture.IsCovered) coveredAt = chart.Minutes;
        else if (before < coveredAt + MinutesToSettle && chart.Minutes >= coveredAt + MinutesToSettle) JudgeMemory();
        if (chart.Minutes >= minutes || game.World.IsQuitting) throw new OperationCanceledException();
    }

    /// <summary>The driver's memory counts as ours: the software rasteriser has no other.</summary>
    private void JudgeMemory()
        => fitsMemory &= JudgePeak() & Budget.Holds("megabytes half a minute after the loading screen", Environment.WorkingSet / Budget.Megabyte, 1100);

    /// <summary>Judges each round by itself: the peak of a whole run only grows, and would look like a leak.</summary>
    private static bool JudgePeak()
    {
        bool holds = Budget.Holds("megabytes at the peak of this round", Budget.PeakMegabytes, 1300);
        Budget.ForgetPeak();
        return holds;
    }
}
