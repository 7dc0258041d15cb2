using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>A text in the city's capitals, as cut-out letters: painted ones, or neon that glows at night. Height is that of a capital.</summary>
public readonly record struct SignText(string Text, float Height, PaintColour Colour, bool IsNeon = false)
{
    /// <summary>The letters of the texture, in order.</summary>
    private const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789&'.,-!?:";

    public const int Columns = 8, Rows = 6;

    /// <summary>Size of a texture cell and space between two letters, in heights of a capital.</summary>
    private const float Cell = 1.6f, Gap = 0.14f;

    /// <summary>Whether the letters are also seen from behind.</summary>
    public bool HasBack { get; init; }

    public float Width
    {
        get
        {
            float width = 0;
            foreach (char letter in Text) width += StepOf(letter);
            return width * Height;
        }
    }

    /// <summary>The text scaled down to a width in metres, if it is wider.</summary>
    public SignText Within(float width) => Width <= width ? this : this with { Height = Height * width / Width };

    /// <summary>Adds one line to a mesh, centred and facing a horizontal direction.</summary>
    public void Write(MeshSketch sketch, Vector3 middle, Vector3 facing)
    {
        var right = Vector3.Normalize(Vector3.Cross(facing, Vector3.UnitY));
        Write(sketch, aside => (middle + right * aside, right, Vector3.UnitY));
    }

    /// <summary>Adds a line on any surface. The function maps an offset to the right of the line's middle to a letter's position and axes.</summary>
    public void Write(MeshSketch sketch, Func<float, (Vector3 Middle, Vector3 Right, Vector3 Up)> placeOf)
    {
        float pen = -Width / 2;
        foreach (char letter in Text)
        {
            float step = StepOf(letter) * Height;
            var (middle, right, up) = placeOf(pen + step / 2);
            Put(sketch, letter, middle, right, up);
            pen += step;
        }
    }

    /// <summary>Adds vertical text, one letter below the other, from the middle of the first.</summary>
    public void WriteDown(MeshSketch sketch, Vector3 first, Vector3 facing, float step)
    {
        var right = Vector3.Normalize(Vector3.Cross(facing, Vector3.UnitY));
        for (int i = 0; i < Text.Length; i++) Put(sketch, Text[i], first - new Vector3(0, i * step, 0), right, Vector3.UnitY);
    }

    private void Put(MeshSketch sketch, char letter, Vector3 middle, Vector3 right, Vector3 upwards)
    {
        int index = Alphabet.IndexOf(char.ToUpperInvariant(letter));
        if (index < 0) return;
        var half = new Vector2(StepOf(letter) / Cell, 0.9f) / 2;
        Vector3 across = right * (half.X * Cell * Height), up = upwards * (half.Y * Cell * Height);
        Vector2 centre = new(index % Columns + 0.5f, index / Columns + 0.5f), cells = new(Columns, Rows);
        Vector2 from = (centre - half) / cells, to = (centre + half) / cells;
        Span<Vector3> corners = [middle - across - up, middle - across + up, middle + across + up, middle + across - up];
        Span<Vector2> picture = [new(from.X, to.Y), from, new(to.X, from.Y), to];
        sketch.Face(IsNeon ? Surfaces.Neon : Surfaces.Letters, Colour.Light, corners, picture);
        if (!HasBack) return;
        corners.Reverse();
        picture.Reverse();
        sketch.Face(Surfaces.Letters, Colour.Darker(0.6f).Light, corners, picture);
    }

    private static float StepOf(char letter) => Gap + char.ToUpperInvariant(letter) switch
    {
        'I' or '.' or ',' or '\'' or '!' or ':' or ' ' => 0.24f,
        '-' => 0.38f,
        'E' or 'F' or 'J' or 'L' => 0.57f,
        'Q' or '&' => 0.77f,
        'M' => 0.89f,
        'W' => 1,
        _ => 0.69f,
    };
}
