/*
 * Paints a sagging line and hangs one flag from it for each letter of the word. On gives the
 * points of the curve for both the line and the flags, so the flags stay on the line whatever the
 * sag. PaintFlag then draws each letter in a space of its own, with its origin at the flag's upper
 * left corner.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws a word as signal flags of the international code, in the game's colours, on a slack line.</summary>
public sealed class Bunting(string word) : Visual
{
    /// <summary>
    /// Share of the line left free at each end, before the flags' slots begin.
    /// </summary>
    private const float Margin = 0.06f;

    /// <summary>Start and end of the line in the rectangle's own space; the word hangs between the two.</summary>
    public required Vector2 From { get; init; }

    public required Vector2 To { get; init; }
    public float Sag { get; init; } = 34;
    public float FlagSize { get; init; } = 68;

    /// <summary>Extends the line to the rectangle's right edge, however wide the screen is.</summary>
    public bool ReachesAcross { get; init; }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // When the line reaches across, To.X counts from the right edge: 20 on a width of 1920
        // ends it at 1940.
        var to = ReachesAcross ? new Vector2(size.X + To.X, To.Y) : To;
        var before = From;
        // The curve is drawn as 24 straight pieces, each starting where the last one ended.
        for (int i = 1; i <= 24; i++)
        {
            var next = On(i / 24f, to);
            paper.Line(before, next, Palette.Cloth, 3);
            before = next;
        }
        for (int i = 0; i < word.Length; i++)
        {
            // Each letter hangs in the middle of an equal slot. With four letters the first is at
            // 0.06 + 0.88 * 0.125 = 0.17 and the last at 0.83.
            float t = Margin + (1 - 2 * Margin) * (i + 0.5f) / word.Length;
            var (at, ahead) = (On(t, to), On(t + 0.01f, to));
            // The slope is taken from a point slightly further on, and the flag follows only 0.6
            // of its angle.
            float lean = MathF.Atan2(ahead.Y - at.Y, ahead.X - at.X) * 0.6f;
            // The order matters: the flag is first centred on its upper edge, then turned about
            // that point, then moved to the line.
            paper.Enter(Matrix3x2.CreateTranslation(-FlagSize / 2, 0) * Matrix3x2.CreateRotation(lean) * Matrix3x2.CreateTranslation(at));
            PaintFlag(paper, word[i], new(FlagSize, FlagSize * 0.8f));
            paper.Leave();
        }
    }

    /// <summary>
    /// A parabola added to the straight line: 4t(1 - t) is 0 at both ends and 1 in the middle,
    /// where the line hangs lowest by the full Sag.
    /// </summary>
    private Vector2 On(float t, Vector2 to) => Vector2.Lerp(From, to, t) + new Vector2(0, Sag * 4 * t * (1 - t));

    private static void PaintFlag(IPaper paper, char letter, Vector2 size)
    {
        var (white, yellow, red, blue, black) = (Palette.Cloth, Palette.Amber, Palette.Red, Palette.Blue, Palette.InkRaised);
        switch (letter)
        {
            case 'A':
                Piece(0, 0, 0.5f, 1, white);
                paper.Flag(new(size.X / 2, 0), new(size.X / 2, size.Y), blue, 0.3f);
                break;
            case 'D':
                Piece(0, 0, 1, 1, yellow);
                Piece(0, 0.25f, 1, 0.75f, blue);
                break;
            case 'H':
                Piece(0, 0, 0.5f, 1, white);
                Piece(0.5f, 0, 1, 1, red);
                break;
            case 'L':
                Piece(0, 0, 1, 1, yellow);
                Piece(0.5f, 0, 1, 0.5f, black);
                Piece(0, 0.5f, 0.5f, 1, black);
                break;
            case 'R':
                Piece(0, 0, 1, 1, red);
                Piece(0.4f, 0, 0.6f, 1, yellow);
                Piece(0, 0.375f, 1, 0.625f, yellow);
                break;
            case 'U':
                Piece(0, 0, 1, 1, white);
                Piece(0, 0, 0.5f, 0.5f, red);
                Piece(0.5f, 0.5f, 1, 1, red);
                break;
            case 'Y':
                Piece(0, 0, 1, 1, yellow);
                paper.Enter(Matrix3x2.Identity);
                paper.Clip([Vector2.Zero, new(size.X, 0), size, new(0, size.Y)]);
                for (int i = 0; i < 5; i++)
                {
                    // Each x is where a diagonal stripe crosses the upper edge. A flag of 68 by
                    // 54.4 has them every 24.5, about 17.3 apart measured across the stripe, and
                    // 8.6 thick, so red and yellow come out about equally wide. The ends overshoot
                    // by 4 and are clipped.
                    float x = (size.X + size.Y) * (i + 0.5f) / 5;
                    paper.Line(new(x - size.Y - 4, size.Y + 4), new(x + 4, -4), red, (size.X + size.Y) / 14.2f);
                }
                paper.Leave();
                break;
            // Only the capitals above have a flag. Another character, a space or a small letter
            // included, throws when the word is painted, not when the Bunting is made.
            default: throw new ArgumentOutOfRangeException(nameof(letter), letter, "No flag was drawn for this letter yet.");
        }

        void Piece(float x1, float y1, float x2, float y2, Colour colour)
            => paper.Fill([new(size.X * x1, size.Y * y1), new(size.X * x2, size.Y * y1), new(size.X * x2, size.Y * y2), new(size.X * x1, size.Y * y2)], colour);
    }
}
