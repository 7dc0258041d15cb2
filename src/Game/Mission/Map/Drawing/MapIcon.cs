/*
 * Paints one map mark around the origin at a fixed size, which Paint's outer matrix scales and
 * moves to its place. The state of the mark picks the form: a flag on a pole, a plain dot, a shape
 * with an arrow, or a shape with its extras. PaintShape draws the body according to the sprite
 * pack, and PaintSign puts the letter or icon on it. RoomOf states the space taken in the same
 * proportions, so it has to change along with the drawing.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map.Drawing;

/// <summary>Draws a map marker in its state.</summary>
internal static class MapIcon
{
    /// <summary>Icons are painted at this size and scaled, so that the painter can keep their shapes.</summary>
    private const float Size = 42;

    /// <summary>
    /// The offsets (i - 1) * 18 centre exactly three stars, at -18, 0 and 18.
    /// </summary>
    private const int MostStars = 3;

    /// <param name="mapYaw">The direction that points up.</param>
    /// <param name="outward">From the middle of the map to the mark.</param>
    public static void Paint(IPaper paper, MapMark mark, Vector2 at, float size, float mapYaw, Vector2 outward)
    {
        // Scaling comes before moving, so that the position is not scaled. A size of 21 halves
        // everything drawn below.
        paper.Enter(Matrix3x2.CreateScale(size / Size) * Matrix3x2.CreateTranslation(at));
        switch (mark.CurrentState)
        {
            // The foot of the pole marks the place, so the sign sits up and to the right, on the
            // cloth.
            case SpriteState.HighlightedIcon:
                paper.FlagOnPole(Vector2.Zero, Size * 1.4f, Palette.Amber);
                PaintSign(paper, mark.SpritePack, new(Size * 0.48f, -Size * 1.03f), Size * 0.5f, Palette.Ink);
                break;
            case SpriteState.ZoomedIcon:
                PaintDot(paper, mark.Colour, Size * 0.6f);
                break;
            case SpriteState.Arrow:
                // Turns the x axis outward. Y runs downward in both the offset and the drawing, so
                // the angle needs no flip: (0, -100) gives -90 degrees, which is up. The turn ends
                // before the shape is drawn, which keeps its sign upright.
                paper.Enter(Matrix3x2.CreateRotation(MathF.Atan2(outward.Y, outward.X)));
                paper.Fill([new(Size * 0.95f, 0), new(Size * 0.55f, Size * 0.3f), new(Size * 0.55f, -Size * 0.3f)], mark.Colour, 4);
                paper.Leave();
                PaintShape(paper, mark, mapYaw);
                break;
            default:
                PaintShape(paper, mark, mapYaw);
                if (mark.IsLocked) PaintLock(paper);
                if (mark.CurrentState == SpriteState.Unique) paper.Icon("pin", new(0, -Size * 1.05f), Size, Palette.Amber, 4);
                // All three places are drawn for a mark with stars; with 2 earned, the third is in
                // the quiet colour.
                for (int i = 0; mark.HasStars && i < MostStars; i++)
                    paper.Icon("star", new((i - 1) * 18, Size * 0.68f), 18, i < mark.Stars ? Palette.Amber : Palette.InkQuiet, 2.5f);
                break;
        }
        paper.Leave();
    }

    /// <summary>Corners of the room that a marker takes around its place, in shares of its size. The hero's leaves some for the crosshair over it.</summary>
    public static (Vector2 From, Vector2 To) RoomOf(MapMark mark) => mark switch
    {
        { Type: MapIconType.PlayerIcon } => (new(-1.1f), new(1.1f)),
        { CurrentState: SpriteState.HighlightedIcon } => (new(-0.2f, -1.6f), new(1.3f, 0.2f)),
        { CurrentState: SpriteState.ZoomedIcon } => (new(-0.3f), new(0.3f)),
        { SpritePack.Shape: MapSpriteShape.Flag } => (new(-0.65f, -0.6f), new(0.95f, 0.6f)),
        _ => (new(-0.6f), new(0.6f)),
    };

    private static void PaintShape(IPaper paper, MapMark mark, float mapYaw)
    {
        var pack = mark.SpritePack;
        switch (pack.Shape)
        {
            case MapSpriteShape.Dot:
                PaintDot(paper, mark.Colour, Size * 0.4f);
                break;
            case MapSpriteShape.Bare:
                // The map itself is turned by its yaw, so that is subtracted: a heading of 90 on a
                // map with yaw 90 points straight up. Icons that can't rotate stay upright.
                paper.Enter(Matrix3x2.CreateRotation(pack.CanRotate ? float.DegreesToRadians(mark.Rotation.ToEuler().Y - mapYaw) : 0));
                paper.Icon(pack.Icon, Vector2.Zero, Size, mark.Colour, 4);
                paper.Leave();
                break;
            case MapSpriteShape.Flag:
                // A larger flag behind shows as an edge, 6 wide on the left, above and below and
                // 11 on the right. Only available marks have it, whereas the plate below keeps its
                // edge and changes the colour.
                if (mark.IsAvailable) paper.Flag(new(-Size * 0.5f - 6, -Size * 0.42f - 6), new(Size * 1.24f + 17, Size * 0.84f + 12), Palette.Cloth);
                paper.Flag(new(-Size * 0.5f, -Size * 0.42f), new(Size * 1.24f, Size * 0.84f), mark.Colour, hem: 3);
                PaintSign(paper, pack, Vector2.Zero, Size * 0.62f, Palette.On(mark.Colour));
                break;
            default:
                // The back plate measures 48 against 42, which leaves an edge of 3 all round.
                paper.Plate(new(-Size / 2 - 3), new(Size + 6), mark.IsAvailable ? Palette.Amber : Palette.Cloth, cut: 14);
                paper.Plate(new(-Size / 2), new(Size), mark.Colour, cut: 12);
                PaintSign(paper, pack, Vector2.Zero, Size * 0.62f, Palette.On(mark.Colour));
                break;
        }
    }

    private static void PaintLock(IPaper paper)
    {
        // Sits at the upper right of the shape. The dot is wider than the icon, 0.64 against 0.46
        // of the size, so the lock stands out from any mark colour.
        var middle = new Vector2(Size * 0.5f, -Size * 0.42f);
        PaintDot(paper, middle, Palette.Ink, Size * 0.64f);
        paper.Icon("lock", middle, Size * 0.46f, Palette.Cloth);
    }

    private static void PaintDot(IPaper paper, Colour colour, float size) => PaintDot(paper, Vector2.Zero, colour, size);

    /// <summary>
    /// The fourth argument grows with the dot and keeps its proportions, while the hem stays at 3.
    /// </summary>
    private static void PaintDot(IPaper paper, Vector2 middle, Colour colour, float size)
        => paper.Plate(middle - new Vector2(size / 2), new(size), colour, size * 0.29f, hem: 3);

    private static void PaintSign(IPaper paper, MapSpritePack pack, Vector2 middle, float size, Colour colour)
    {
        // A letter takes precedence, and an empty one means the icon. Text is set 1.2 times larger
        // and rounded to a whole size: 26.04 becomes 31.
        if (pack.Letter.Length > 0) paper.Text(pack.Letter, Letters.Label with { Size = MathF.Round(size * 1.2f) }, middle, colour, TextAlign.Centre);
        else paper.Icon(pack.Icon, middle, size, colour);
    }
}
