using System.Globalization;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>
/// The track of one beat, which is a time window: a field for each step, and a line that runs over them while the beat lasts. Whoever stays ahead of the
/// line gets to the field with the highest multiplier in time.
/// </summary>
internal sealed class BeatTrack : Visual
{
    /// <summary>Fields beyond the last one that raises the multiplier.</summary>
    private const int SpareFields = 2;

    private const float FieldHeight = 64, Gap = 8, Figures = 300;

    /// <summary>Seconds for which a step, the end of a beat, and a lost multiplier are seen.</summary>
    private const float StepTime = 0.12f, BeatTime = 0.3f, SlipTime = 0.4f;

    /// <summary>Steps that each multiplier needs.</summary>
    private int[] needed = [];

    private int[] multipliers = [];
    private int fields, taps, lastTaps, multiply, lastMultiply, streak;
    private float elapsed;
    private bool isFalling;
    private double steppedAt, beatAt, slippedAt;

    public void Begin(TreadmillParameters rules)
    {
        multipliers = Array.ConvertAll(rules.MultiplyThresholds, step => step.Multiply);
        needed = Array.ConvertAll(rules.MultiplyThresholds, step => (int)(step.Threshold * rules.ProfitTime) + 1);
        fields = needed[^1] + SpareFields;
        (taps, lastTaps, multiply, lastMultiply, streak, elapsed, isFalling) = (0, 0, 1, 1, 0, 0, false);
        steppedAt = beatAt = slippedAt = double.NegativeInfinity;
    }

    /// <param name="newTaps">Steps of this beat.</param>
    /// <param name="newMultiply">What each of them counts.</param>
    /// <param name="newElapsed">Share of the beat that is over.</param>
    /// <param name="newFalling">Whether he is about to be thrown off.</param>
    public void Show(int newTaps, int newMultiply, float newElapsed, bool newFalling)
    {
        (taps, multiply, elapsed, isFalling) = (newTaps, newMultiply, newElapsed, newFalling);
        Repaint();
    }

    public void Step() => steppedAt = Clock.Now;

    /// <summary>Ends a beat, with the multiplier that it brought.</summary>
    public void Beat(int reached)
    {
        (beatAt, lastTaps) = (Clock.Now, taps);
        if (reached < lastMultiply) slippedAt = Clock.Now;
        streak = reached == multipliers[^1] ? streak + 1 : 0;
        lastMultiply = reached;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (fields == 0) return;
        float width = (size.X - Figures) / fields, top = size.Y - FieldHeight;
        float slip = Fade(slippedAt, SlipTime), beat = Fade(beatAt, BeatTime);
        paper.Enter(Matrix3x2.CreateTranslation(MathF.Sin(slip * 20) * slip * 12, 0));
        for (int field = 0; field < fields; field++) PaintField(paper, field, new(field * width, top), width - Gap, beat);
        float line = Math.Clamp(elapsed, 0, 1) * needed[^1] * width - Gap / 2;
        bool isAhead = (taps + 1) * width >= line;
        paper.Line(new(line, top - 12), new(line, size.Y + 8), Palette.Ink, 16);
        paper.Line(new(line, top - 9), new(line, size.Y + 5), isAhead ? Palette.Cloth : Palette.Red, 9);
        PaintFigures(paper, new(fields * width + 24, top + FieldHeight / 2), beat);
        paper.Leave();
    }

    private void PaintField(IPaper paper, int field, Vector2 at, float width, float beat)
    {
        int mark = Array.IndexOf(needed, field + 1);
        bool isTaken = taps > field;
        var colour = isTaken ? ColourOf(field + 1) : isFalling ? Palette.Red : Palette.InkRaised;
        float lift = field == taps - 1 ? 10 * Fade(steppedAt, StepTime) : 0, grown = mark >= 0 ? 12 : 0;
        paper.Plate(at - new Vector2(0, lift + grown), new(width, FieldHeight + grown), colour, 6, Metrics.Hem);
        // The beat that has just ended flashes once over the whole track.
        if (!isTaken && beat > 0) paper.Plate(at - new Vector2(0, grown), new(width, FieldHeight + grown), ColourOf(lastTaps).Faded(0.8f * beat), 6);
        if (grown > 0)
            paper.Text($"x{multipliers[mark]}", Letters.Figure, at + new Vector2(width / 2, (FieldHeight - grown) / 2 - lift),
                isTaken ? Palette.Ink : Palette.Cloth, TextAlign.Centre);
    }

    private void PaintFigures(IPaper paper, Vector2 at, float beat)
    {
        var letters = World.Interface.Letters;
        paper.TextOnDark(taps.ToString(CultureInfo.InvariantCulture), Letters.Heading, at, Palette.Cloth, letters);
        paper.TextOnDark($"x{multiply}", Letters.Heading, at + new Vector2(62, 0), multiply > 1 ? ColourOf(taps) : Palette.Cloth, letters);
        if (streak < 2) return;
        paper.Icon("flame", at + new Vector2(196, -4), 84 + 20 * beat, Palette.Amber, Metrics.Hem);
        paper.Text(streak.ToString(CultureInfo.InvariantCulture), Letters.Figure, at + new Vector2(196, 10), Palette.Ink, TextAlign.Centre);
    }

    private Colour ColourOf(int step)
    {
        if (step >= needed[^1]) return Palette.Amber;
        return needed.Length > 1 && step >= needed[^2] ? Palette.AmberPale : Palette.Cloth;
    }

    private float Fade(double since, float seconds) => Math.Clamp(1 - (float)(Clock.Now - since) / seconds, 0, 1);
}
