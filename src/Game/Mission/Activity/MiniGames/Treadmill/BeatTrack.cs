using System.Globalization;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>The belt as the player reads it: footprints run toward a ring, and each is in it as the foot lands.</summary>
internal sealed class BeatTrack : Visual
{
    private const float BeltHeight = 92, Figures = 270;

    /// <summary>Middle of the ring, its radius, and that of a second one, which closes on it as a foot comes down.</summary>
    private const float Ring = 190, RingSize = 43, OpenRing = 88;

    /// <summary>Distance between two footprints, that of each foot from the middle line, and their scale.</summary>
    private const float Stride = 176, Width = 16, Shoe = 1.25f;

    /// <summary>Thickness of the line across the belt at which the points of a time window are added to the total.</summary>
    private const float PayLine = 8;

    /// <summary>Size of the key that shows when to press, and its height above the belt at rest and as a foot lands.</summary>
    private const float Cap = 46, CapHeight = 92, CapLanding = 22;

    /// <summary>Steps in a row after which nobody needs it any more.</summary>
    private const int KnowingStreak = 6;

    /// <summary>Seconds for which a press, what was wrong with it, and the pay of a time window are seen.</summary>
    private const float PressTime = 0.22f, WordTime = 0.6f, PayTime = 0.7f;

    /// <summary>Points that are seen to fly up to the total, how high in how many seconds, how far to either side and ahead, and their size.</summary>
    private const int MostFlying = 14;

    private const float FlyHeight = 800, FlyTime = 0.9f, FlyAside = 150, FlyAhead = 200, FlyingSize = 13;

    /// <summary>The outline of a left shoe that points right: its sole and its heel.</summary>
    private static readonly Vector2[] Sole = [new(-8, -9), new(8, -12), new(24, -10), new(31, -2), new(27, 8), new(10, 9), new(-8, 7)];
    private static readonly Vector2[] Heel = [new(-30, -7), new(-14, -8), new(-14, 7), new(-30, 6)];

    /// <summary>What each step brought so far.</summary>
    private readonly Dictionary<int, StepTiming> timings = [];

    private Cadence? cadence;
    private double steps, pressedAt, paidAt;
    private StepTiming last;
    private string word = "";
    private int points, multiply, streak, paid;
    private bool isFalling, knowsHow;

    public void Begin(Cadence newCadence)
    {
        cadence = newCadence;
        timings.Clear();
        pressedAt = paidAt = double.NegativeInfinity;
        (points, multiply, streak, isFalling) = (0, 1, 0, false);
    }

    /// <param name="newPoints">Points of this time window.</param>
    /// <param name="newMultiply">What each of them counts.</param>
    /// <param name="newStreak">Steps in a row that were in time.</param>
    /// <param name="newFalling">Whether he is about to be thrown off.</param>
    public void Show(int newPoints, int newMultiply, int newStreak, bool newFalling)
    {
        (points, multiply, streak, isFalling) = (newPoints, newMultiply, newStreak, newFalling);
        knowsHow |= streak >= KnowingStreak;
    }

    /// <param name="newWord">What was wrong with it, if anything.</param>
    public void Press(int step, StepTiming timing, string newWord)
    {
        word = newWord;
        timings.TryAdd(step, timing);
        (last, pressedAt) = (timing, Clock.Now);
    }

    /// <param name="sum">What comes to the total.</param>
    public void Pay(int sum) => (paid, paidAt) = (sum, Clock.Now);

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (cadence == null) return;
        steps = cadence.StepsAt(Clock.Now);
        float press = Fade(pressedAt, PressTime), pay = Fade(paidAt, PayTime), length = size.X - Figures;
        float slip = last == StepTiming.Wild ? press : 0;
        paper.Enter(Matrix3x2.CreateTranslation(MathF.Sin(slip * 16) * slip * 10, size.Y - BeltHeight));
        paper.Plate(Vector2.Zero, new(length, BeltHeight), isFalling ? Palette.Red : Palette.InkRaised, 6, Metrics.Hem);
        if (pay > 0) paper.Plate(Vector2.Zero, new(length, BeltHeight), Palette.Amber.Faded(pay), 6);
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([Vector2.Zero, new(length, 0), new(length, BeltHeight), new(0, BeltHeight)]);
        if (!isFalling) PaintHaste(paper, length, 1 - pay);
        for (int step = Math.Max(0, (int)(steps - Ring / Stride - 1)); PlaceOf(step) < length + Stride; step++) PaintPrint(paper, step);
        paper.Leave();
        PaintRing(paper, press);
        if (!knowsHow) PaintKey(paper);
        float said = Fade(pressedAt, WordTime);
        if (said > 0 && word != "") PaintWord(paper, Math.Min(1, said * 3));
        PaintFlying(paper);
        PaintFigures(paper, new(length + 28, BeltHeight / 2), pay);
        paper.Leave();
    }

    protected override void OnFrame() => Repaint();

    private float PlaceOf(int step) => Ring + (float)(step + 0.5 - steps) * Stride;

    /// <summary>Paints the belt greener where the rhythm is quicker, so that one sees it come.</summary>
    private void PaintHaste(IPaper paper, float length, float shown)
    {
        for (int step = Math.Max(0, (int)(steps - Ring / Stride - 1)); PlaceOf(step) < length + Stride; step++)
        {
            float from = PlaceOf(step) - Stride / 2, to = from + Stride;
            var colour = Palette.TealDeep.Faded(cadence!.HasteOf(step) * shown);
            paper.Fill([new(from, 0), new(to, 0), new(to, BeltHeight), new(from, BeltHeight)], colour);
        }
    }

    private void PaintPrint(IPaper paper, int step)
    {
        bool isLeft = step % 2 == 0, isOver = step + 1 < steps;
        var colour = timings.TryGetValue(step, out var timing) ? ColourOf(timing) : isOver ? Palette.Ink : Palette.Cloth;
        paper.Enter(Matrix3x2.CreateScale(Shoe, isLeft ? Shoe : -Shoe) * Matrix3x2.CreateTranslation(PlaceOf(step), BeltHeight / 2 + (isLeft ? -Width : Width)));
        paper.Fill(Sole, colour);
        paper.Fill(Heel, colour);
        paper.Leave();
        if (!cadence!.IsLastOfWindow(step)) return;
        float end = PlaceOf(step) + Stride / 2;
        paper.Line(new(end, 0), new(end, BeltHeight), Palette.Amber, PayLine);
    }

    private void PaintRing(IPaper paper, float press)
    {
        Vector2 middle = new(Ring, BeltHeight / 2);
        // Half a step before the landing it begins to close.
        float ahead = (float)(0.5 - (steps - Math.Floor(steps)));
        if (ahead > 0 && steps >= 0) paper.Outline(Circle(middle, RingSize + ahead * 2 * (OpenRing - RingSize)), Palette.Amber.Faded(1 - ahead), 5);
        paper.Outline(Circle(middle, RingSize), Palette.Ink, 16);
        paper.Outline(Circle(middle, RingSize), press > 0 ? ColourOf(last) : Palette.Cloth, 8);
        if (press > 0 && last != StepTiming.Wild) paper.Outline(Circle(middle, RingSize + (1 - press) * 36), ColourOf(last).Faded(press), 10 * press);
    }

    /// <summary>Paints the key, which comes down with each foot.</summary>
    private void PaintKey(IPaper paper)
    {
        if (World.Input.ChordOf(nameof(InputType.MiniGameTap)) is not { } chord) return;
        float part = steps < 0 ? 0 : (float)(steps - Math.Floor(steps)) * 2, down = part < 1 ? part * part : Math.Max(0, 1 - (part - 1) * 3);
        paper.PaintChord(chord, new(Ring - chord.Width(Cap, World) / 2, -CapHeight + (CapHeight - CapLanding) * down), Cap, World);
    }

    /// <summary>Paints the points that fly up from the line, one after the other.</summary>
    private void PaintFlying(IPaper paper)
    {
        int count = Math.Min(paid, MostFlying);
        for (int i = 0; i < count; i++)
        {
            float share = (float)(Clock.Now - paidAt) / FlyTime - i * 0.03f;
            if (share is <= 0 or >= 1) continue;
            float aside = MathF.Sin(i * 2.4f) * FlyAside * MathF.Sin(share * MathF.PI);
            var place = new Vector2(Ring + aside + share * FlyAhead, BeltHeight / 2 - share * share * FlyHeight);
            paper.Fill(Circle(place, FlyingSize), Palette.Amber, Metrics.Hem);
        }
    }

    private void PaintWord(IPaper paper, float shown)
    {
        var colour = ColourOf(last);
        float width = World.Interface.Letters.Width(word, Letters.Lead) + 32;
        var corner = new Vector2(Ring - width / 2, knowsHow ? -62 : -62 - CapHeight);
        paper.Plate(corner, new(width, 46), Palette.Ink.Faded(shown), 8);
        paper.Text(word, Letters.Lead, new(Ring, corner.Y + 23), colour.Faded(shown), TextAlign.Centre);
    }

    private void PaintFigures(IPaper paper, Vector2 at, float pay)
    {
        var letters = World.Interface.Letters;
        paper.TextOnDark(points.ToString(CultureInfo.InvariantCulture), Letters.Heading, at, Palette.Cloth, letters);
        paper.TextOnDark($"x{multiply}", Letters.Heading, at + new Vector2(66, 0), multiply > 1 ? Palette.Amber : Palette.Cloth, letters);
        if (streak < 2) return;
        paper.Icon("flame", at + new Vector2(196, -4), 84 + 20 * pay, Palette.Amber, Metrics.Hem);
        paper.Text(streak.ToString(CultureInfo.InvariantCulture), Letters.Figure, at + new Vector2(196, 10), Palette.Ink, TextAlign.Centre);
    }

    private static Vector2[] Circle(Vector2 middle, float radius)
    {
        var corners = new Vector2[28];
        for (int i = 0; i < corners.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / corners.Length);
            corners[i] = middle + radius * new Vector2(cosine, sine);
        }
        return corners;
    }

    private static Colour ColourOf(StepTiming timing) => timing switch
    {
        StepTiming.Exact => Palette.Amber,
        StepTiming.Near => Palette.AmberPale,
        _ => Palette.Red,
    };

    private float Fade(double since, float seconds) => Math.Clamp(1 - (float)(Clock.Now - since) / seconds, 0, 1);
}
