using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Halyard.Desktop.Playing;

/// <summary>Runs the game for a person, in real time.</summary>
internal sealed class LivePlayer(Session session)
{
    public const string ReadyNews = "The first frame is ready to be drawn.";

    /// <summary>Milliseconds between two checks of a suspended game: often enough to notice when the player comes back.</summary>
    private const int RestMilliseconds = 30;

    /// <summary>Failed frames in a row after which the game ends: nothing of it would be playable.</summary>
    private const int MostFailedFrames = 10;

    /// <summary>Longest wait for the last save, in seconds. Windows grants hardly more.</summary>
    private const int MostSavingSeconds = 5;

    private readonly ManualResetEventSlim hasSaved = new();
    private bool isSuspended;
    private int failedFrames;
    private volatile bool isToldToEnd;

    public void Play()
    {
        // Logging out, shutting down and closing the terminal end the game by a signal. It saves first, as when its window is closed.
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndSoon);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndSoon);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndSoon);
        session.Step(0);
        session.World.Log.Info(ReadyNews);
        Precompiler.Start();
        long before = Stopwatch.GetTimestamp();
        while (!session.World.IsQuitting)
        {
            session.Devices.Read();
            if (isToldToEnd) session.World.Quit();
            NoticeAttention();
            long now = Stopwatch.GetTimestamp();
            // What passes while the player looks elsewhere is no time of the game.
            Frame(Stopwatch.GetElapsedTime(before, now).TotalSeconds);
            before = now;
        }
        hasSaved.Set();
    }

    /// <summary>Runs a frame. An error costs a player no more than this one, unless every frame fails.</summary>
    internal void Frame(double seconds)
    {
        var failures = session.World.Failures;
        int before = failures.Count;
        try
        {
            if (!isSuspended) session.Step(seconds);
            Show();
        }
        catch (Exception error) when (failures.AreForgiven)
        {
            failures.Report("A frame broke off.", error);
            // Else the next one would answer the same press again.
            session.World.Input.EndFrame();
        }
        failedFrames = failures.Count > before ? failedFrames + 1 : 0;
        if (failedFrames >= MostFailedFrames) throw new GameFailedException(failures.Last!);
    }

    /// <summary>
    /// Leaves the end to the main thread. A second Ctrl+C ends the game at once, should it hang. Other signals often come in twos, as when a terminal
    /// closes, and must not cut the save off.
    /// </summary>
    private void EndSoon(PosixSignalContext signal)
    {
        signal.Cancel = !isToldToEnd || signal.Signal != PosixSignal.SIGINT;
        isToldToEnd = true;
        // Windows ends the program as soon as it has been told.
        if (OperatingSystem.IsWindows()) hasSaved.Wait(TimeSpan.FromSeconds(MostSavingSeconds));
    }

    private void NoticeAttention()
    {
        bool isAway = !session.Window.HasFocus;
        if (isAway == isSuspended) return;
        isSuspended = isAway;
        if (isAway) session.World.Input.ReleaseAll();
        session.World.Log.Info(isAway ? "The window lost the focus: the game waits." : "The window has the focus again.");
        session.World.Suspend(isAway);
        session.Sound?.IsPaused = isAway;
    }

    private void Show()
    {
        // While the game waits, its last picture stays until the system spoils it.
        if (session.Window.IsVisible && (!isSuspended || session.Window.IsStale))
        {
            session.Window.WaitsForScreen = session.World.Picture.Screen.WaitsForScreen;
            if (isSuspended) session.Prepare();
            session.Draw();
            // In a menu nobody notices a few milliseconds; a fight doesn't wait for the disk.
            if (session.World.Input.IsPointerFree) session.FinishUrgentWrite();
            session.Window.Show();
        }
        if (isSuspended || !session.Window.IsVisible) Thread.Sleep(RestMilliseconds);
    }
}
