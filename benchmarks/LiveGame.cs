using System.Diagnostics;
using System.Numerics;
using System.Runtime;
using Halyard.Desktop;
using Halyard.Desktop.Playing;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using Halyard.Engine.Maths;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Performance;

namespace Halyard.Benchmarks;

/// <summary>
/// The real program on a new save, streaming as it does for a player. Frames are played and prepared, and new meshes and pictures go to
/// the driver, but only a <see cref="Draw"/> draws: the software rasteriser takes a second for that.
/// </summary>
internal sealed class LiveGame : IDisposable
{
    public const double FrameSeconds = 1 / 60.0;

    /// <summary>Indices of the quality presets.</summary>
    public const int Low = 0, Medium = 1, High = 2;

    /// <summary>So many frames renew every face of the reflections once.</summary>
    public const int FramesOfReflections = 13;

    private readonly DirectoryInfo saves = Directory.CreateTempSubdirectory("halyard");
    private readonly Session session;
    private readonly LivePlayer player;
    private long shownAt = Stopwatch.GetTimestamp();

    /// <param name="window">Where it is drawn.</param>
    /// <param name="isShown">Whether somebody looks at the window, as at that of the real program.</param>
    public LiveGame(GameWindow window, bool isShown = false)
    {
        var log = new Log();
        log.Written += line =>
        {
            if (line.Severity == Severity.Error) Console.Error.WriteLine(line);
        };
        session = new(Options.Parse([.. isShown ? [] : (string[])["--offscreen"], "--seed", "1", "--save", saves.FullName]), window, log);
        player = new(session);
        World.Commands.AreAllowed = true;
        World.Times.Now = OwnTime;
        Precompiler.Start();
    }

    public World World => session.World;

    public int DrawCalls => session.Scene.DrawCalls;

    public long Triangles => session.Scene.Triangles;

    public T Find<T>() where T : class => World.Scenes.FindComponent<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name}.");

    public void Play() => Play(FrameSeconds);

    /// <summary>Turns the view a little towards a way.</summary>
    public void Face(Quaternion ahead)
    {
        float turn = Numbers.TurnBetween(World.Picture.MainEye?.Transform.Euler.Y ?? 0, ahead.ToEuler().Y);
        World.Input.TurnView(new(turn * 0.05f, 0));
    }

    /// <summary>Chooses a mode as a player does in the menu. The loading screen follows.</summary>
    public void Start(string mode)
    {
        using var _ = World.Enter();
        Find<IGameModeManager>().RunGameMode(mode);
        if (mode != GameModeType.None) Find<ICanvasManager>().OpenSceneView();
    }

    /// <summary>Starts a mode and returns when the loading screen has gone.</summary>
    public void Enter(string mode)
    {
        Start(mode);
        do Time();
        while (World.Picture.IsCovered);
    }

    /// <summary>Sets the quality preset for good: left alone, the game would go on to the best one, since hardly anything is drawn.</summary>
    public void Choose(int quality)
    {
        using var _ = World.Enter();
        Find<FPSMetricManager>().IsEnabled = false;
        Find<IQualityManager>().SetConfig(quality);
    }

    /// <summary>Plays on until everything around the eye has arrived.</summary>
    public void Settle()
    {
        for (int calm = 0; calm < 30; calm = World.Preload.IsBusy ? 0 : calm + 1) Time();
    }

    public PlayedFrame TimedPlay() => Measure(Play);

    /// <summary>The same, but the workers then get the time that a screen would give them.</summary>
    public PlayedFrame Time()
    {
        var frame = TimedPlay();
        Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds));
        return frame;
    }

    /// <summary>The same, but as much time passes in the game as on the wall, so that its waits last no longer than a player's.</summary>
    public PlayedFrame TimeLive()
    {
        double passed = Stopwatch.GetElapsedTime(shownAt).TotalSeconds;
        shownAt = Stopwatch.GetTimestamp();
        var frame = Measure(() => Play(passed));
        Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds));
        return frame;
    }

    /// <summary>Runs developers' commands, as a script does.</summary>
    public void Command(params string[] commands)
    {
        using var _ = World.Enter();
        foreach (string command in commands) World.Commands.Run(command);
    }

    /// <summary>Plays an action of the scripts, such as "fight 20", until it has succeeded or its time is over.</summary>
    /// <param name="frame">Lets one frame pass.</param>
    public void Act(string action, Action frame)
    {
        string[] words = action.Split(' ');
        try
        {
            World.Actions.Play(words[0], new(words[1..]), frame);
        }
        catch (CommandException error)
        {
            // There are always more enemies, and further to go.
            Console.WriteLine($"  {action}: {error.Message}");
        }
    }

    public void Hold(Button button, double seconds, Action frame)
    {
        World.Input.Press(button, true);
        Wait(seconds, frame);
        World.Input.Press(button, false);
        frame();
    }

    /// <summary>Waits by the game's clock: where pictures take long, it is slower than the one on the wall.</summary>
    public void Wait(double seconds, Action frame)
    {
        for (double end = World.Clock.UnscaledNow + seconds; World.Clock.UnscaledNow < end;) frame();
    }

    /// <summary>Plays, draws and shows one frame as the program does, after as much time as has passed.</summary>
    public PlayedFrame Show() => Measure(ShowNext);

    /// <summary>Prepares a picture in the middle of a frame, as the program does for a loading screen that has been standing for long.</summary>
    public void PrepareMeanwhile()
    {
        World.Interface.ArrangeDisturbed();
        session.Prepare();
    }

    /// <summary>Plays and draws one frame, and answers the processor time of the drawing.</summary>
    public double Draw()
    {
        session.Step(FrameSeconds);
        double start = Budget.ProcessorTime;
        session.Scene.Draw();
        session.Window.Gl.Finish();
        return Budget.ProcessorTime - start;
    }

    public void Dispose()
    {
        session.Dispose();
        saves.Delete(recursive: true);
    }

    /// <summary>A clock in milliseconds that stands while other programs have this thread's core.</summary>
    public static double OwnTime()
    {
        // Whoever is interrupted between the two clocks reads them again.
        while (true)
        {
            double queued = Budget.QueuedTime(), now = Stopwatch.GetElapsedTime(0).TotalMilliseconds;
            if (Budget.QueuedTime() == queued) return now - queued;
        }
    }

    /// <summary>Lets a frame pass and tells what it took.</summary>
    private PlayedFrame Measure(Action frame)
    {
        var (collected, compiled, worked, start)
            = (GC.GetTotalPauseDuration(), JitInfo.GetCompilationTime(currentThread: true), Budget.ProcessorTime, OwnTime());
        frame();
        return new(OwnTime() - start, World.Times.Current, (GC.GetTotalPauseDuration() - collected).TotalMilliseconds,
            (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds, Budget.ProcessorTime - worked);
    }

    private void Play(double seconds)
    {
        session.Step(seconds);
        session.Scene.Supply(waitsForAll: false);
    }

    private void ShowNext()
    {
        session.Devices.Read();
        long now = Stopwatch.GetTimestamp();
        player.Frame(Stopwatch.GetElapsedTime(shownAt, now).TotalSeconds);
        shownAt = now;
    }
}
