/*
 * Shows a picture in part by painting it through a clipping polygon. Paint skips an empty picture
 * and paints a full one unclipped; in between, Cut or, for the clockwise kind, CutDial writes the
 * polygon, and the subclass's PaintWhole draws the whole picture under it. The properties go
 * through Set, so only a real change causes a repaint.
 */
using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>An image that can be shown in part: a progress bar or a dial.</summary>
public abstract class FilledVisual : Visual
{
    private float filled = 1;
    private FillKind kind;
    private Colour colour = Colour.White;

    public float Filled { get => filled; set => Set(ref filled, Math.Clamp(value, 0, 1)); }

    public FillKind Kind { get => kind; set => Set(ref kind, value); }

    public Colour Colour { get => colour; set => Set(ref colour, value); }

    public sealed override void Paint(IPaper paper, Vector2 size)
    {
        if (filled <= 0) return;
        if (filled >= 1)
        {
            PaintWhole(paper, size);
            return;
        }
        // Seven corners are the most a dial needs: middle, top, four passed corners and the end of
        // the hand.
        Span<Vector2> corners = stackalloc Vector2[7];
        paper.Enter(Matrix3x2.Identity);
        paper.Clip(corners[..Cut(corners, size)]);
        PaintWhole(paper, size);
        paper.Leave();
    }

    protected abstract void PaintWhole(IPaper paper, Vector2 size);

    /// <summary>Writes the corners of the visible part and returns their number.</summary>
    private int Cut(Span<Vector2> corners, Vector2 size)
    {
        if (kind == FillKind.Clockwise) return CutDial(corners, size);
        // Y goes down on paper, so filling upward moves the upper edge: 0.25 of a height of 80
        // starts at 60.
        var from = kind == FillKind.Up ? new Vector2(0, size.Y * (1 - filled)) : Vector2.Zero;
        var to = kind == FillKind.Across ? new Vector2(size.X * filled, size.Y) : size;
        (corners[0], corners[1], corners[2], corners[3]) = (from, new(to.X, from.Y), to, new(from.X, to.Y));
        return 4;
    }

    private int CutDial(Span<Vector2> corners, Vector2 size)
    {
        var middle = size / 2;
        corners[0] = middle;
        corners[1] = new(middle.X, 0);
        int count = 2;
        // The hand passes the four corners at an eighth, three eighths and so on.
        ReadOnlySpan<Vector2> passed = [new(size.X, 0), size, new(0, size.Y), Vector2.Zero];
        for (int i = 0; i < 4 && filled > (i * 2 + 1) / 8f; i++) corners[count++] = passed[i];
        var (sine, cosine) = MathF.SinCos(filled * MathF.Tau);
        // Stretches the hand to the rectangle's edge: at 0.25 the sine is 1, so it ends in the
        // middle of the right side.
        float reach = 1 / Math.Max(MathF.Abs(sine), MathF.Abs(cosine));
        corners[count++] = middle + new Vector2(sine, -cosine) * reach * middle;
        return count;
    }
}
