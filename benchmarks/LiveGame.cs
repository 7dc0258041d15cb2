using Halyard.Desktop;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Logging;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Benchmarks;

/// <summary>
/// The real program on a new save, streaming as it does for a player. Frames are played and prepared, and new meshes and pictures go to
/// the driver, but only a <see cref="Draw"/> draws: the software rasteriser takes a second for that.
/// </summary>
internal sealed class LiveGame : IDisposable
{
    public const double FrameSeconds = 1 / 60.0;

    private readonly DirectoryInfo saves = Directory.CreateTempSubdirectory("halyard");
    private readonly Session session;

    public LiveGame(GameWindow window)
    {
        var log = new Log();
        log.Written += line =>
        {
            if (line.Severity == Severity.Error) Console.Error.WriteLine(line);
        };
        session = new(Options.Parse(["--offscreen", "--seed", "1", "--save", saves.FullName]), window, log);
        World.Commands.AreAllowed = true;
    }

    public World World => session.World;

    public int DrawCalls => session.Scene.DrawCalls;

    public long Triangles => session.Scene.Triangles;

    public T Find<T>() where T : class => World.Scenes.FindComponent<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name}.");

    public void Play()
    {
        session.Step(FrameSeconds);
        session.Scene.Supply(waitsForAll: false);
    }

    /// <summary>Returns when the loading screen has gone.</summary>
    public void Enter(string mode)
    {
        using (World.Enter())
        {
            Find<IGameModeManager>().RunGameMode(mode);
            if (mode != GameModeType.None) Find<ICanvasManager>().OpenSceneView();
        }
        do Rest();
        while (World.Picture.IsCovered);
    }

    /// <summary>Plays on until everything around the eye has arrived.</summary>
    public void Settle()
    {
        for (int calm = 0; calm < 30; calm = World.Preload.IsBusy ? 0 : calm + 1) Rest();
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

    /// <summary>A frame after which the workers get the time that a screen would give them.</summary>
    private void Rest()
    {
        Play();
        Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds));
    }
}
