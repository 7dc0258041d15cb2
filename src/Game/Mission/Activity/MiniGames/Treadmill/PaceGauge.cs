/*
 * Draws the runner's pace as a bar with a red stretch up to the run threshold, a section for each
 * multiplier, and a needle. Begin must hand over the rules first, since Paint draws nothing
 * without them. Show then brings new values and asks for a repaint, and Step makes the needle hop
 * for a moment. The needle trails the rate, but the colours go by the rate itself.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>The gauge of the runner's pace. In its red part he is thrown off.</summary>
internal sealed class PaceGauge : Visual
{
    private const float PaceLine = 52, Thickness = 26;

    /// <summary>Range of the gauge beyond the last step, in taps a second, and the time constant of the needle.</summary>
    private const float Beyond = 2, NeedleTime = 0.12f;

    private const float StepTime = 0.12f;

    private TreadmillParameters? rules;
    private int taps, multiply;
    private float rate, needle;
    /// <summary>
    /// Infinitely long ago, so that the needle is not raised before the first Step.
    /// </summary>
    private double steppedAt = double.NegativeInfinity;

    public void Begin(TreadmillParameters newRules) => (rules, taps, multiply, rate, needle) = (newRules, 0, 1, 0, 0);

    public void Show(int newTaps, int newMultiply, float newRate)
    {
        (taps, multiply, rate) = (newTaps, newMultiply, newRate);
        // Closes a share of the gap: a quarter of it at a delta of 0.03 s. The limit of 1 keeps a
        // long frame from overshooting. Each call moves the needle, so a second one in a frame
        // would speed it up.
        needle += (rate - needle) * Math.Min(1, Clock.Delta / NeedleTime);
        Repaint();
    }

    public void Step() => steppedAt = Clock.Now;

    public override void Paint(IPaper paper, Vector2 size)
    {
        const float figures = 250;
        if (rules == null) return;
        // With a last threshold of 6 the bar spans 0 to 8, and a pace of 4 lies at its middle.
        float room = size.X - figures, fastest = rules.MultiplyThresholds[^1].Threshold + Beyond;
        Bar(paper, 0, room, PaceLine, Palette.InkRaised);
        Bar(paper, 0, At(rules.RunThreshold), PaceLine, Palette.Red);
        for (int i = 0; i < rules.MultiplyThresholds.Length; i++)
        {
            var (from, times) = rules.MultiplyThresholds[i];
            float end = i + 1 < rules.MultiplyThresholds.Length ? At(rules.MultiplyThresholds[i + 1].Threshold) : room;
            if (i > 0) paper.Line(new(At(from), PaceLine - Thickness / 2), new(At(from), PaceLine + Thickness / 2), Palette.Cloth, 3);
            // Lit only while the multiplier is reached and the present rate is above the section's
            // start; lower sections stay lit along with it.
            paper.Text($"x{times}", Letters.Small, new((At(from) + end) / 2, PaceLine),
                multiply >= times && rate > from ? Palette.Amber : Palette.InkQuiet, TextAlign.Centre);
        }
        float x = Math.Clamp(At(needle), 0, room), lift = Clock.Now - steppedAt < StepTime ? 8 : 0;
        Vector2 tip = new(x, PaceLine - Thickness / 2 + 4);
        paper.Fill([tip, tip + new Vector2(-17, -26 - lift), tip + new Vector2(17, -26 - lift)],
            rules.IsRun(rate) ? Palette.Amber : Palette.Red, hem: Metrics.Hem);
        var letters = World.Interface.Letters;
        paper.TextOnDark($"{taps}", Letters.Heading, new(room + 34, PaceLine), Palette.Cloth, letters);
        paper.TextOnDark($"x{multiply}", Letters.Heading, new(room + 134, PaceLine), multiply > 1 ? Palette.AmberPale : Palette.Cloth, letters);

        float At(float pace) => room * Math.Min(1, pace / fastest);
    }

    private static void Bar(IPaper paper, float from, float to, float middle, Colour colour)
        => paper.Plate(new(from, middle - Thickness / 2), new(Math.Max(to - from, 12), Thickness), colour, 6,
            hem: colour == Palette.InkRaised ? Metrics.Hem : 0);
}
