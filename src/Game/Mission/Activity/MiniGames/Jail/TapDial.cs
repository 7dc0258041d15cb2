/*
 * Paints the tap button, a disc with a ring closing on it, and the words that answer a tap. Place
 * puts a button at a random spot, and the caller then lowers Left from 1 while the ring shrinks.
 * Tell records a result at the present button's place, and Paint fades it out by the clock. Button
 * and message keep separate places, so a new button can appear while the old answer is still
 * fading.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>Draws a button with its closing ring, and the result of the last tap.</summary>
internal sealed class TapDial : Visual
{
    private const float Radius = 62, RingThickness = 9, ShowTapMessageTimeDuration = 1.5f, ShowErrorImageTimeDuration = 0.5f,
        AddYPositionToTapResult = 100;
    /// <summary>
    /// Circles are drawn as polygons with this many corners.
    /// </summary>
    private const int RoundCorners = 32;

    /// <summary>Tolerance of the ring, which shrinks from twice the disc's size, as a fraction of the disc: for a good tap, and for an excellent one.</summary>
    private const float Right = 2 * JailEscapeActor.MaxMistakeToFail, Exact = 2 * JailEscapeActor.MinMistakeToExcellent;

    private readonly Vector2[] corners = new Vector2[RoundCorners];
    private Vector2 place, messagePlace;
    private float left = -1;
    private string message = "";
    private Colour messageColour;
    private bool isMistake;

    /// <summary>Excellent taps without another one between them.</summary>
    private int row;
    private double messageAt = double.NegativeInfinity;

    /// <summary>Remaining fraction of the button's lifetime; below 0 there is none.</summary>
    public float Left { get => left; set => Set(ref left, value); }

    /// <summary>
    /// Ends the run of excellent taps too, and a message time of minus infinity makes Paint skip
    /// the old message.
    /// </summary>
    public void Clear() => (left, messageAt, row) = (-1, double.NegativeInfinity, 0);

    public void Place(RandomSource random)
    {
        var area = Object.Get<Rectangle>().Extent;
        // The range holds for the disc's centre, so its rim can reach beyond the area.
        place = new(random.Range(0, area.X), random.Range(0, area.Y));
        Left = 1;
    }

    public void Tell(TapResult tap, string words)
    {
        // The count appears from the second excellent tap in a row, as ×2; any other result sets
        // it back to 0.
        row = tap == TapResult.Exellent ? row + 1 : 0;
        (message, messageAt, messagePlace) = (row > 1 ? $"{words} ×{row}" : words, Clock.Now, place);
        isMistake = tap >= TapResult.Bad;
        messageColour = tap switch { TapResult.Exellent => Palette.TealPale, TapResult.Good => Palette.Amber, _ => Palette.RedLight };
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (left >= 0)
        {
            // The ring is measured in disc radii: 2 at a left of 1, and 1, a perfect fit, at 0.5.
            // A left of 0.4 gives 0.8 and thus a mistake of 0.2. The mistake is twice the distance
            // of left from 0.5, which is why Right and Exact are doubled as well.
            float ring = 2 * Math.Clamp(left, 0, 1), mistake = MathF.Abs(ring - 1);
            paper.Fill(Circle(place, Radius), mistake < Exact ? Palette.Teal : Palette.Amber, Metrics.Hem);
            var colour = mistake < Exact ? Palette.Teal : mistake < Right ? Palette.TealPale : Palette.Cloth;
            // The wider ink outline goes first, so that the coloured one covers its middle and
            // leaves a dark edge.
            paper.Outline(Circle(place, Radius * ring + RingThickness / 2), Palette.Ink, RingThickness + 2 * Metrics.Hem);
            paper.Outline(Circle(place, Radius * ring + RingThickness / 2), colour, RingThickness);
            if (World.Input.ChordOf(nameof(InputType.MiniGameTap)) is { } chord)
                paper.PaintChord(chord, place - new Vector2(chord.Width(40, World) / 2, 0), 40, World);
        }
        float age = (float)(Clock.Now - messageAt) / ShowTapMessageTimeDuration;
        if (age is < 0 or > 1) return;
        float error = (float)(Clock.Now - messageAt) / ShowErrorImageTimeDuration;
        if (isMistake && error < 1) paper.Icon("close", messagePlace, Radius * 2, Palette.Red.Faded(1 - error));
        // The square keeps the words strong at first: halfway through, 0.75 is left. Leave has to
        // follow, to end what Enter began.
        paper.Enter(Matrix3x2.Identity, 1 - age * age);
        var above = messagePlace - new Vector2(0, 40 + AddYPositionToTapResult * age);
        paper.TextOnDark(message, Letters.Heading, above, messageColour, World.Interface.Letters, TextAlign.Centre);
        paper.Leave();
    }

    protected override void OnFrame()
    {
        // Goes on for 3 seconds although the message lasts 1.5, so that a paint after its end
        // removes the last trace.
        if (Clock.Now - messageAt < 2 * ShowTapMessageTimeDuration) Repaint();
    }

    /// <summary>
    /// Fills and returns the one shared array, so a circle must be painted before the next is asked
    /// for.
    /// </summary>
    private ReadOnlySpan<Vector2> Circle(Vector2 middle, float radius)
    {
        for (int i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / corners.Length);
            corners[i] = middle + new Vector2(cos, sin) * radius;
        }
        return corners;
    }
}
