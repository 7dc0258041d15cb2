namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>How well a press met the landing of a foot. The value is what it counts.</summary>
public enum StepTiming { Wild = 0, Near = 1, Exact = 2 }

/// <summary>
/// The rhythm of a run, in steps since its beginning. The whole part of such a number counts the steps, and each foot lands half-way through its own. The
/// rhythm quickens only from one time window to the next, so every window has whole steps.
/// </summary>
/// <param name="start">Time at which it begins.</param>
public sealed class Cadence(TreadmillParameters rules, double start)
{
    /// <summary>Seconds by which a press may miss the landing. Screens and speakers alone can make it 50 ms late.</summary>
    private const float ExactSeconds = 0.11f, NearSeconds = 0.17f;

    /// <summary>A step that a press too many has lost.</summary>
    private int lost = -1;

    /// <summary>The step of the last press.</summary>
    public int LastPressed { get; private set; } = -1;

    private int Windows => (int)MathF.Round(rules.TotalTime / rules.ProfitTime);

    /// <summary>Steps since the run began, with the fraction of the present one; negative before.</summary>
    public double StepsAt(double time)
    {
        double steps = 0, windows = (time - start) / rules.ProfitTime;
        int window = Math.Max(0, (int)windows);
        for (int i = 0; i < window; i++) steps += StepsIn(i);
        return steps + (windows - window) * StepsIn(window);
    }

    /// <summary>Steps a second.</summary>
    public float RateAt(double time) => StepsIn((int)((time - start) / rules.ProfitTime)) / rules.ProfitTime;

    /// <summary>Seconds until the foot of the present step lands; negative since then.</summary>
    public double ToLanding(double time)
    {
        double steps = StepsAt(time);
        return (Math.Floor(steps) + 0.5 - steps) / RateAt(time);
    }

    /// <summary>Whether a time window ends with a step.</summary>
    public bool IsLastOfWindow(int step) => WindowOf(step).End == step + 1;

    /// <summary>How far the rhythm has quickened by a step: from 0 at the beginning of the run to 1 at its end.</summary>
    public float HasteOf(int step)
    {
        int slowest = rules.StepsByWindow[0], fastest = rules.StepsByWindow[^1];
        return fastest > slowest ? (float)(StepsIn(WindowOf(step).Number) - slowest) / (fastest - slowest) : 0;
    }

    /// <summary>Judges a press. Each step has one: a second press loses the next step, so that nobody gets far by hammering the key.</summary>
    public StepTiming Press(double time)
    {
        int step = (int)StepsAt(time);
        if (step == LastPressed) lost = step + 1;
        bool counts = step != LastPressed && step != lost;
        LastPressed = step;
        double miss = Math.Abs(ToLanding(time));
        return !counts || miss > NearSeconds ? StepTiming.Wild : miss > ExactSeconds ? StepTiming.Near : StepTiming.Exact;
    }

    /// <returns>The time window of a step, and the first step after it.</returns>
    private (int Number, int End) WindowOf(int step)
    {
        var (window, end) = (0, StepsIn(0));
        while (end <= step) end += StepsIn(++window);
        return (window, end);
    }

    private int StepsIn(int window) => rules.StepsByWindow[Math.Min(window * rules.StepsByWindow.Length / Windows, rules.StepsByWindow.Length - 1)];
}
