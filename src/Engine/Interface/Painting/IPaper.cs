using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>
/// A 2D drawing surface for the interface. Each element draws in a local space: the origin is its upper left corner, x follows the direction of
/// reading, y goes down, and lengths are in reference pixels.
/// </summary>
public interface IPaper
{
    /// <summary>Pushes a transform and an opacity, which hold until <see cref="Leave"/>.</summary>
    void Enter(in Matrix3x2 place, float opacity = 1);

    /// <summary>Pushes a space of the given width in which x goes right in every language, as on a map.</summary>
    void EnterUnmirrored(float width);

    /// <summary>Clips what follows to a polygon until the space is left.</summary>
    void Clip(ReadOnlySpan<Vector2> corners);

    void Leave();

    /// <summary>Fills a polygon with slightly rounded corners, like paper cut out with scissors.</summary>
    /// <param name="hem">Ink around the piece, for what lies over the city.</param>
    void Fill(ReadOnlySpan<Vector2> corners, Colour colour, float hem = 0);

    void Outline(ReadOnlySpan<Vector2> corners, Colour colour, float width);

    void Line(Vector2 from, Vector2 to, Colour colour, float width);

    /// <param name="at">Start, middle or end of the line, at the middle of its capitals.</param>
    void Text(string text, TextStyle style, Vector2 at, Colour colour, TextAlign align = TextAlign.Start, float hem = 0);

    /// <summary>Whether <see cref="Icon"/> paints a picture by that name, which lies in a folder, or a sign.</summary>
    static bool IsPicture(string name) => name.Contains('/');

    /// <param name="name">A sign, or the picture of an item: that keeps its own colours, and is half as wide again as it is high.</param>
    void Icon(string name, Vector2 middle, float size, Colour colour, float hem = 0);

    /// <param name="picture">A <see cref="Models.Image"/> or a <see cref="Picture.RenderTarget"/>.</param>
    void Image(object picture, Vector2 corner, Vector2 size, Colour tint);
}
