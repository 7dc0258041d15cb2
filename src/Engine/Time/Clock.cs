namespace Halyard.Engine.Time;

/// <summary>
/// All times of a world in seconds. <see cref="Now"/> and <see cref="Delta"/> depend on the running callback: in a physics step they are those of the
/// fixed time step, so the same code works in both.
/// </summary>
public sealed class Clock
{
    /// <summary>The fixed time step of the physics.</summary>
    public const float Step = 0.02f;

    /// <summary>The longest time step of a frame: after a longer one the game slows down instead of jumping.</summary>
    public const double LongestFrame = 0.1;

    private double frameNow;
    private double stepNow;
    private double debt;
    private float frameDelta;
    private bool isInStep;

    /// <summary>Game time; it stands still in a pause.</summary>
    public double Now => isInStep ? stepNow : frameNow;

    /// <summary>Length of the running callback's own step of game time; 0 in a pause.</summary>
    public float Delta => isInStep ? Step : frameDelta;

    /// <summary>Game time of the last physics step.</summary>
    public double StepNow => stepNow;

    /// <summary>Unscaled time, which runs on in a pause: for menus.</summary>
    public double UnscaledNow { get; private set; }

    public float UnscaledDelta { get; private set; }

    /// <summary>Real time since the start, long frames included.</summary>
    public double RealNow { get; private set; }

    /// <summary>The frame's length, smoothed.</summary>
    public float SmoothDelta { get; private set; } = 1 / 60f;

    /// <summary>Game time at which the last scene was loaded alone.</summary>
    public double SceneStart { get; internal set; }

    public long Frame { get; private set; }

    /// <summary>Interpolation factor between the last two physics steps, from 0 to 1.</summary>
    public float BetweenSteps { get; private set; }

    /// <summary>The time scale: 1 is normal speed, 0 a pause.</summary>
    public float Scale
    {
        get;
        set => field = float.IsFinite(value) && value >= 0
            ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "The time scale is a number from 0 up.");
    } = 1;

    internal void BeginFrame(double seconds)
    {
        if (!(seconds >= 0)) throw new ArgumentOutOfRangeException(nameof(seconds), seconds, "A frame can't take less than no time.");
        Frame++;
        // An exception may have left the last step half done.
        isInStep = false;
        RealNow += seconds;
        double counted = Math.Min(seconds, LongestFrame);
        UnscaledNow += counted;
        UnscaledDelta = (float)counted;
        SmoothDelta += (UnscaledDelta - SmoothDelta) * 0.2f;
        frameDelta = (float)(counted * Scale);
        frameNow += counted * Scale;
        debt += counted * Scale;
    }

    /// <summary>Starts the next physics step if one is due.</summary>
    internal bool BeginStep()
    {
        // A hair less than a whole step counts, or rounding would move steps from one frame to the next.
        if (debt < Step - 1e-6) return false;
        // Somebody paused the game in an earlier step of this frame. The rest of it has no step, but the steps' time may not fall behind that of frames.
        if (Scale == 0)
        {
            stepNow += debt;
            debt = 0;
            return false;
        }
        debt -= Step;
        stepNow += Step;
        isInStep = true;
        return true;
    }

    internal void EndStep() => isInStep = false;

    internal void EndSteps() => BetweenSteps = (float)Math.Clamp(debt / Step, 0, 1);
}
