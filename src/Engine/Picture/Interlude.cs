using System.Diagnostics;

namespace Halyard.Engine.Picture;

/// <summary>Redraws the loading screen in the middle of a frame that takes long, as when a scene is entered, so that it never stands still.</summary>
public sealed class Interlude
{
    /// <summary>
    /// Least time from one picture to the next in milliseconds, and as a multiple of what they cost: quick ones take a tenth of the loading at most. The cheaper of the
    /// last two tells the cost: any single one may have waited for a garbage collection, or for code that ran for the first time.
    /// </summary>
    private const double Interval = 20, Rest = 9;

    /// <summary>
    /// The same at most, where pictures take longer: one sees the screen halt from 50 milliseconds of other work on. Slow ones still take no more than a third of the
    /// loading.
    /// </summary>
    private const double LongestInterval = 30, LeastRest = 2;

    private readonly PictureSpace picture;
    private long shownAt;
    private double wait = Interval;
    private double lastCost;
    private bool isShowing;

    internal Interlude(PictureSpace picture) => this.picture = picture;

    /// <summary>Raised before each such picture with the seconds since the one before, for what moves on the loading screen.</summary>
    public event Action<float>? Moving;

    /// <summary>Draws and shows a picture; set by a program that has a window.</summary>
    public Action? Show { get; set; }

    /// <summary>Milliseconds for which the last picture has been standing.</summary>
    public double Standing => Stopwatch.GetElapsedTime(shownAt).TotalMilliseconds;

    /// <summary>Called by long work wherever it leaves everything sound: shows a picture if the loading screen is open and one is due.</summary>
    public void Offer()
    {
        if (Standing < wait || Show == null || !picture.IsCovered || isShowing) return;
        isShowing = true;
        double passed = Standing;
        long start = Stopwatch.GetTimestamp();
        try
        {
            Moving?.Invoke((float)passed / 1000);
            Show();
        }
        finally
        {
            isShowing = false;
            double cost = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            double usual = Math.Min(cost, lastCost);
            wait = Math.Clamp(Rest * usual, Interval, Math.Max(LongestInterval, LeastRest * usual));
            lastCost = cost;
            shownAt = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>Each frame ends with a picture of its own.</summary>
    internal void BeginFrame() => shownAt = Stopwatch.GetTimestamp();
}
