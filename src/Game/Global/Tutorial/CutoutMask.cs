using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Tutorial;

/// <summary>Darkens the screen and blocks all clicks, except over one control, which gets a pulsing frame.</summary>
public sealed class CutoutMask : Visual, IHitFilter
{
    private const float Margin = 6, Pulse = 5, BeatSeconds = 1, Darkness = 0.7f;

    private (Vector2 From, Vector2 To)? hole;
    private float grown;

    /// <summary>The control that stays usable; null for none.</summary>
    public Rectangle? Target { get; set; }

    /// <summary>Corners of the cutout, relative to the mask's upper left one.</summary>
    public (Vector2 From, Vector2 To)? Hole => hole;

    public bool IsHit(Rectangle area, Vector2 point) => Target is not { IsAlive: true } target || !target.Contains(area.ToCanvas(point));

    public override void Paint(IPaper paper, Vector2 size)
    {
        var (from, to) = hole is var (a, b) ? (a - new Vector2(Margin), b + new Vector2(Margin)) : (Vector2.Zero, Vector2.Zero);
        Vector2 start = new(-12), end = size - start;
        // Four clipped pieces, since the corners of a filled shape are rounded.
        Darken(start, new(end.X, from.Y));
        Darken(new(start.X, to.Y), end);
        Darken(new(start.X, from.Y), new(from.X, to.Y));
        Darken(new(to.X, from.Y), new(end.X, to.Y));
        if (hole == null) return;
        (from, to) = (from - new Vector2(grown), to + new Vector2(grown));
        paper.Outline([from, new(to.X, from.Y), to, new(from.X, to.Y)], Palette.Cloth, 5);

        void Darken(Vector2 corner, Vector2 opposite)
        {
            paper.Enter(Matrix3x2.Identity);
            paper.Clip([corner, new(opposite.X, corner.Y), opposite, new(corner.X, opposite.Y)]);
            paper.Plate(start, end - start, Palette.Ink.Faded(Darkness));
            paper.Leave();
        }
    }

    protected override void OnLateFrame()
    {
        Set(ref grown, MathF.Round(Pulse * (1 - MathF.Cos((float)(Clock.UnscaledNow % (2 * BeatSeconds)) * MathF.PI / BeatSeconds))) / 2);
        Set(ref hole, Target is { IsAlive: true } target ? (Round(target, new(0, target.Height)), Round(target, new(target.Width, 0))) : null);

        // On whole pixels, so that no seam shows between the pieces.
        Vector2 Round(Rectangle area, Vector2 corner)
        {
            var own = Sewing.AreaOf(this);
            var point = own.FromCanvas(area.ToCanvas(corner));
            return Vector2.Round(point with { Y = own.Height - point.Y } * World.Interface.Scale) / World.Interface.Scale;
        }
    }
}
