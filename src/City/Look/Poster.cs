using System.Numerics;

namespace Halyard.City.Look;

/// <summary>A part of the picture of all signs, in its pixels. Posters are lit at night. Numbers beyond the last begin again at the first.</summary>
internal readonly record struct Poster(Vector2 Corner, Vector2 Size)
{
    /// <summary>The first so many shops of the plan have an advert.</summary>
    public const int Adverts = 20;

    private const int Bills = 13, Headlines = 3, Murals = 4;
    private const int BillsTop = 1280, MuralsTop = 2048, BoardsTop = 2560;

    private static readonly Vector2 Whole = new(2048, 3616), BillSize = new(256, 384), BoardSize = new(682, 96);

    public float HeightAt(float width) => width * Size.Y / Size.X;

    /// <summary>A brand with its slogan, twice as wide as high.</summary>
    public static Poster Advert(int number) => OnShelf(0, new(512, 256), number % Adverts);

    /// <summary>An upright advert, two wide and three high.</summary>
    public static Poster Bill(int number) => OnShelf(BillsTop, BillSize, number % Bills);

    /// <summary>The newspaper's placard, of the size of a bill.</summary>
    public static Poster Headline(int number) => OnShelf(BillsTop, BillSize, Bills + number % Headlines);

    /// <summary>A square painting.</summary>
    public static Poster Mural(int number) => OnShelf(MuralsTop, new(512, 512), number % Murals);

    /// <summary>The long board of one of the plan's shops.</summary>
    public static Poster Board(int shop) => OnShelf(BoardsTop, BoardSize, shop);

    /// <summary>Its square trade mark.</summary>
    public static Poster Emblem(int shop) => Board(shop) with { Size = new(BoardSize.Y) };

    /// <summary>Hangs it upright round a middle, looking along a level direction.</summary>
    public void Hang(MeshSketch sketch, Vector3 middle, Vector3 facing, float width)
    {
        Vector3 right = Vector3.Normalize(Vector3.Cross(facing, Vector3.UnitY)) * (width / 2), up = new(0, HeightAt(width) / 2, 0);
        // A pixel is left out all round, or the neighbours would show.
        Vector2 from = (Corner + Vector2.One) / Whole, to = (Corner + Size - Vector2.One) / Whole;
        sketch.Face(Surfaces.Signs, Vector4.One,
            [middle - right - up, middle - right + up, middle + right + up, middle + right - up], [new(from.X, to.Y), from, new(to.X, from.Y), to]);
    }

    private static Poster OnShelf(int top, Vector2 size, int slot)
    {
        int across = (int)(Whole.X / size.X);
        return new(new(slot % across * size.X, top + slot / across * size.Y), size);
    }
}
