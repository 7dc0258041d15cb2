using System.Numerics;

namespace Halyard.City.Look.Structures;

/// <summary>Draws names on walls and boards.</summary>
internal static class Signs
{
    /// <summary>Letter height in metres below which a sign is left out from afar.</summary>
    private const float LeastFarHeight = 1.6f;

    public static float WidthOf(string text, float height) => new SignText(text, height, default).Width;

    /// <summary>Letters centred on the frame; neon if their finish is a light. On a round wall, give its radius.</summary>
    public static void Letters(this Draft wall, Finish finish, string text, float height, float? radius = null)
    {
        if (!wall.IsNear && height < LeastFarHeight || wall.Loose.Begin(finish) is not var (sketch, _, _)) return;
        var middle = wall.At(0, height / 2, wall.Relief * Math.Max(1, height / 2));
        new SignText(text, height, finish.Colour, IsNeon: finish.Surface == StructureSurfaces.Bulb).Write(sketch, aside =>
        {
            // Whoever reads looks against z, and so has x to the left.
            var letter = radius is { } round
                ? middle.Ahead(-round).Turned(float.RadiansToDegrees(-aside / round)).Ahead(round)
                : middle.Right(-aside);
            return (letter.Frame.Translation, letter.WayOf(-Vector3.UnitX), letter.WayOf(Vector3.UnitY));
        });
    }

    /// <summary>A framed board that fits its text.</summary>
    public static void Board(this Draft wall, Finish board, Finish ink, string text, float letterHeight)
    {
        const float thick = 0.24f;
        float width = WidthOf(text, letterHeight) + 1.4f * letterHeight, height = letterHeight * 1.8f;
        var seen = letterHeight < LeastFarHeight / 2 ? wall.Fine : wall.Loose;
        seen.Ahead(thick / 2).Box(board, width, height, thick);
        seen.Fine.At(0, height * 0.06f, thick).Surround(ink, Outlines.Rectangle(width - height * 0.12f, height * 0.88f), height * 0.03f, 0.02f);
        seen.Fine.At(0, height * 0.03f, thick).Decal(ink, Outlines.Rectangle(width - height * 0.12f, height * 0.03f));
        seen.At(0, letterHeight * 0.4f, thick).Letters(ink, text, letterHeight);
    }

    /// <summary>A board on two posts in the ground.</summary>
    public static void Signpost(this Draft at, Finish board, Finish ink, string text, float letterHeight = 0.3f)
    {
        const float clear = 1.3f;
        var foot = at.OnGround;
        foot.Up(clear).Board(board, ink, text, letterHeight);
        foreach (var post in foot.Small.Up(-1).Row(2, WidthOf(text, letterHeight))) post.Post(Finish.Iron, 0.12f, 1 + clear + letterHeight * 1.6f);
    }

    /// <summary>Letters on a frame of bars, as on the edge of a roof. Whoever stands behind them is seen through them.</summary>
    public static void RoofLetters(this Draft at, Finish finish, string text, float height)
    {
        float half = WidthOf(text, height) / 2, clear = height * 0.3f;
        at.At(0, clear, 0.06f).GivingWay(text, front => front.Letters(finish, text, height));
        foreach (float y in (float[])[clear + height * 0.1f, clear + height * 0.9f])
            at.Fine.Beam(Finish.Iron, new(-half, y, 0), new(half, y, 0), 0.08f);
        int posts = 2 + (int)(half / height);
        foreach (var post in at.Fine.Row(posts, 2 * half / (posts - 1)))
        {
            post.Post(Finish.Iron, 0.1f, clear + height);
            post.Beam(Finish.Iron, new(0, clear + height * 0.9f, 0), new(0, 0, -height * 0.6f), 0.08f);
        }
    }
}
