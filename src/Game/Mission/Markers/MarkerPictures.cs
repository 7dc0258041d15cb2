using System.Collections.Concurrent;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Interface;
using Halyard.Engine.Models;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Markers;

/// <summary>Renders textures of markers from the interface's icons, so that the world and the map show the same one. Any thread may ask for them.</summary>
internal sealed class MarkerPictures
{
    private const int Side = 192, Fine = 3;

    private readonly ConcurrentDictionary<(string, Colour), Lazy<Image>> made = [];
    private ContentFolder content = null!;

    public static MarkerPictures Of(World world)
    {
        var pictures = world.Companion<MarkerPictures>();
        pictures.content = world.Content;
        return pictures;
    }

    /// <summary>An icon on a pennant whose tip points at the ground.</summary>
    public Image Banner(string icon, Colour colour) => Get(icon, colour, () =>
    [
        (Palette.Ink, [Pennant(0)]),
        (colour, [Pennant(0.035f)]),
        (Palette.On(colour), [.. IconOutlines.Read(content, icon).Select(ring => ring.ConvertAll(OnPennant))]),
    ]);

    /// <summary>An octagon to fly through.</summary>
    public Image Ring(Colour colour)
        => Get(nameof(Ring), colour, () => [(Palette.Ink, [Octagon(0.52f), Octagon(0.42f)]), (colour, [Octagon(0.505f), Octagon(0.435f)])]);

    /// <summary>Points up.</summary>
    public Image Chevron(Colour colour) => Get(nameof(Chevron), colour, () => [(Palette.Ink, [Angle(0)]), (colour, [Angle(0.03f)])]);

    /// <summary>Two rows of ten fields.</summary>
    public Image Chequers() => Get(nameof(Chequers), Palette.Cloth, () =>
    [
        (Palette.Ink, [Field(Vector2.Zero, Vector2.One)]),
        (Palette.Cloth, [.. Enumerable.Range(0, 10).Select(i => Field(new(i / 10f, i % 2 / 2f), new(0.1f, 0.5f)))]),
    ]);

    private static List<Vector2> Field(Vector2 corner, Vector2 size)
        => [corner, corner + new Vector2(size.X, 0), corner + size, corner + new Vector2(0, size.Y)];

    private static List<Vector2> Angle(float inset) =>
    [
        new(0.5f, 0.1f + inset * 1.4f), new(0.95f - inset, 0.55f + inset / 2), new(0.95f - inset, 0.9f - inset * 2.4f), new(0.5f, 0.45f - inset * 1.4f),
        new(0.05f + inset, 0.9f - inset * 2.4f), new(0.05f + inset, 0.55f + inset / 2),
    ];

    private static List<Vector2> Pennant(float inset) =>
    [
        new(0.12f + inset, 0.02f + inset), new(0.88f - inset, 0.02f + inset), new(0.88f - inset, 0.68f - inset / 2), new(0.5f, 0.98f - inset * 1.3f),
        new(0.12f + inset, 0.68f - inset / 2),
    ];

    /// <summary>Where a point of an icon is on its pennant.</summary>
    private static Vector2 OnPennant(Vector2 point) => point / IconOutlines.Grid * 0.5f + new Vector2(0.25f, 0.13f);

    private static List<Vector2> Octagon(float radius)
        => [.. Enumerable.Range(0, 8).Select(corner => MathF.SinCos((corner + 0.5f) * MathF.PI / 4))
            .Select(way => new Vector2(0.5f) + radius * new Vector2(way.Sin, way.Cos))];

    private Image Get(string name, Colour colour, Func<(Colour Ink, List<List<Vector2>> Rings)[]> layers)
        => made.GetOrAdd((name, colour), _ => new(() => Make(name, layers()))).Value;

    private static Image Make(string name, (Colour Ink, List<List<Vector2>> Rings)[] layers)
    {
        byte[] pixels = new byte[Side * Side * 4];
        foreach (var (ink, rings) in layers) Paint(pixels, Cover(rings), ink);
        return new() { Name = $"Marker {name}", Width = Side, Height = Side, Pixels = pixels };
    }

    /// <summary>
    /// Paints a layer of one colour over the others. The first is the lowest and the largest, so it gives every pixel its colour, also those that
    /// stay clear.
    /// </summary>
    private static void Paint(byte[] pixels, int[] cover, Colour ink)
    {
        for (int i = 0; i < cover.Length; i++)
        {
            var pixel = pixels.AsSpan(i * 4, 4);
            float share = cover[i] / (float)(Fine * Fine);
            var mixed = pixel[3] == 0 ? ink.Faded(share) : new Colour(pixel[0], pixel[1], pixel[2], pixel[3]).Toward(ink, share);
            (pixel[0], pixel[1], pixel[2], pixel[3]) = (mixed.Red, mixed.Green, mixed.Blue, mixed.Opacity);
        }
    }

    /// <summary>How many samples of each pixel lie inside the rings, by the even-odd rule, one scan line after another.</summary>
    private static int[] Cover(List<List<Vector2>> rings)
    {
        const int Samples = Side * Fine;
        int[] cover = new int[Side * Side];
        var crossings = new List<float>();
        for (int row = 0; row < Samples; row++)
        {
            float y = (row + 0.5f) / Samples;
            crossings.Clear();
            foreach (var ring in rings)
                for (int i = 0; i < ring.Count; i++)
                    if ((ring[i], ring[(i + 1) % ring.Count]) is var (from, to) && from.Y <= y != to.Y <= y)
                        crossings.Add(Math.Clamp(float.Lerp(from.X, to.X, (y - from.Y) / (to.Y - from.Y)), 0, 1) * Samples);
            crossings.Sort();
            for (int i = 0; i + 1 < crossings.Count; i += 2)
                for (int x = (int)MathF.Round(crossings[i]); x < (int)MathF.Round(crossings[i + 1]); x++) cover[row / Fine * Side + x / Fine]++;
        }
        return cover;
    }
}
