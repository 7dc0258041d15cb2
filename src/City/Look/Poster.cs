using System.Numerics;

namespace Halyard.City.Look;

/// <summary>
/// A region of the texture atlas of all signs, in pixels. Posters are lit at night. Numbers beyond the last wrap around. The newspaper's placards have
/// a texture of their own, which changes with the news.
/// </summary>
internal readonly record struct Poster(Vector2 Corner, Vector2 Size)
{
    /// <summary>Number of adverts: the first shops of the plan have one.</summary>
    public const int Adverts = 20;

    private const int Bills = 13, Headlines = 3, Murals = 4;
    private const int BillsTop = 1280, MuralsTop = 2048, BoardsTop = 2560;

    private static readonly Vector2 Whole = new(2048, 3616), BillSize = new(256, 384), BoardSize = new(682, 96);

    private bool IsNews { get; init; }

    public float HeightAt(float width) => width * Size.Y / Size.X;

    /// <summary>An advert with brand and slogan, twice as wide as high.</summary>
    public static Poster Advert(int number) => OnShelf(0, new(512, 256), number % Adverts);

    /// <summary>A bill: an upright advert, two wide and three high.</summary>
    public static Poster Bill(int number) => OnShelf(BillsTop, BillSize, number % Bills);

    /// <summary>A newspaper placard, of the size of a bill.</summary>
    public static Poster Headline(int number) => new(new(number % Headlines * BillSize.X, 0), BillSize) { IsNews = true };

    /// <summary>A square mural.</summary>
    public static Poster Mural(int number) => OnShelf(MuralsTop, new(512, 512), number % Murals);

    /// <summary>The board of one of the plan's shops.</summary>
    public static Poster Board(int shop) => OnShelf(BoardsTop, BoardSize, shop);

    /// <summary>A shop's square logo, the left end of its board.</summary>
    public static Poster Emblem(int shop) => Board(shop) with { Size = new(BoardSize.Y) };

    /// <summary>Adds the poster to a mesh, upright and facing a horizontal direction.</summary>
    public void Hang(MeshSketch sketch, Vector3 middle, Vector3 facing, float width)
    {
        Vector3 right = Vector3.Normalize(Vector3.Cross(facing, Vector3.UnitY)) * (width / 2), up = new(0, HeightAt(width) / 2, 0);
        // A pixel is left out all round, or the neighbours would show.
        var whole = IsNews ? BillSize with { X = Headlines * BillSize.X } : Whole;
        Vector2 from = (Corner + Vector2.One) / whole, to = (Corner + Size - Vector2.One) / whole;
        sketch.Face(IsNews ? Surfaces.News : Surfaces.Signs, Vector4.One,
            [middle - right - up, middle - right + up, middle + right + up, middle + right - up], [new(from.X, to.Y), from, new(to.X, from.Y), to]);
    }

    private static Poster OnShelf(int top, Vector2 size, int slot)
    {
        int across = (int)(Whole.X / size.X);
        return new(new(slot % across * size.X, top + slot / across * size.Y), size);
    }
}
