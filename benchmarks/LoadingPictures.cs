namespace Halyard.Benchmarks;

/// <summary>Measures how long each picture of a loading screen stands, also those that are shown in the middle of a frame. All times are in milliseconds.</summary>
internal sealed class LoadingPictures
{
    /// <summary>The time from which on one sees that the loading screen stands.</summary>
    public const double Noticed = 50;

    private double shownAt;
    private TimeSpan collected;

    public LoadingPictures() => Skip();

    /// <summary>Number of pictures that the game's work held up for longer than <see cref="Noticed"/>.</summary>
    public int Halts { get; private set; }

    /// <summary>The longest work between two pictures.</summary>
    public double LongestWork { get; private set; }

    /// <summary>What all threads stood of it for collections.</summary>
    public double Collecting { get; private set; }

    /// <summary>The longest time from one picture to the next, with the drawing.</summary>
    public double LongestStanding { get; private set; }

    /// <summary>Leaves out the time since the last picture.</summary>
    public void Skip() => (shownAt, collected) = (LiveGame.OwnTime(), GC.GetTotalPauseDuration());

    /// <summary>Called when a picture has been shown.</summary>
    /// <param name="drawing">What the driver took for it.</param>
    public void Add(double drawing)
    {
        double standing = LiveGame.OwnTime() - shownAt, work = standing - drawing;
        if (work > Noticed) Halts++;
        if (work > LongestWork) (LongestWork, Collecting) = (work, (GC.GetTotalPauseDuration() - collected).TotalMilliseconds);
        LongestStanding = Math.Max(LongestStanding, standing);
        Skip();
    }
}
