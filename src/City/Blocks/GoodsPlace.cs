using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>A place for goods in the yard of a works: a painted floor with a number.</summary>
/// <param name="Along">The direction of its longer side.</param>
internal readonly record struct GoodsPlace(Vector2 At, Vector2 Along, int Number)
{
    private const float Length = 6, Width = 3.9f;

    /// <summary>Least distance in metres between two places, and the steps in which room for them is sought.</summary>
    private const float Gap = 1.3f, Step = 1.3f;

    /// <summary>One place of so many is left out, and so many in a row have the same colour.</summary>
    private const int ToGap = 4, OfColour = 3;

    /// <summary>One place of so many is kept clear, and the distance in metres from one line of its hatching to the next.</summary>
    private const int ToClear = 5;

    private const float HatchGap = 1.1f;

    /// <summary>Distance in metres of goods from the number in the middle, and from the line through it.</summary>
    private const float FromNumber = 2.1f, FromMiddle = 0.85f;

    /// <summary>What lies together in one place: at one end, and then at the other.</summary>
    private static readonly string[][] Stocks =
    [
        ["crate", "sacks", "", "crate"], ["reel", "", "drums", "drums"], ["forklift", "", "", ""], ["tarpaulin", "tarpaulin", "", "sacks"],
        ["drums", "", "crate", "crate"], ["", "creels", "sacks", "reel"], ["crate", "tarpaulin", "", ""],
    ];

    /// <summary>The floors in their worn colours.</summary>
    public static GroundCover[] Floors { get; }
        = Array.ConvertAll(["#b0795c", "#7d9688", "#c09c55", "#7f96a8"], colour => new GroundCover(Surfaces.Hardstanding, PaintColour.Parse(colour)));

    public GroundCover Floor => Floors[Number / OfColour % Floors.Length];

    public Vector2[] Corners
    {
        get
        {
            Vector2 ahead = Along * Length / 2, aside = Lines.Right(Along) * Width / 2;
            return [At - ahead - aside, At + ahead - aside, At + ahead + aside, At - ahead + aside];
        }
    }

    /// <summary>Whether it is hatched and stays empty, so that lorries can turn.</summary>
    public bool IsKeptClear => Number % ToClear == 0;

    /// <summary>What is stored here, at both ends, so that the number in the middle can be read.</summary>
    public IEnumerable<Thing> Goods
    {
        get
        {
            if (IsKeptClear) yield break;
            string[] goods = Stocks[Number % Stocks.Length];
            for (int i = 0; i < goods.Length; i++)
            {
                if (goods[i] == "") continue;
                var end = i < goods.Length / 2 ? Along : -Along;
                float aside = i % 2 == 0 ? -FromMiddle : FromMiddle;
                yield return Thing.Facing(goods[i], At + end * FromNumber + Lines.Right(Along) * aside, end);
            }
        }
    }

    /// <summary>Diagonal lines across the whole place.</summary>
    public IEnumerable<(Vector2 From, Vector2 To)> Hatching
    {
        get
        {
            Vector2 corner = Corners[0], across = Lines.Right(Along);
            for (float shift = HatchGap - Width; shift < Length; shift += HatchGap)
            {
                float from = Math.Max(0, -shift), to = Math.Min(Width, Length - shift);
                if (to - from > HatchGap / 2) yield return (corner + Along * (shift + from) + across * from, corner + Along * (shift + to) + across * to);
            }
        }
    }

    /// <summary>The places in a yard, along its longer side, wherever there is room.</summary>
    /// <param name="open">Where nothing else lies on the ground.</param>
    public static IEnumerable<GoodsPlace> In(Block yard, Area open)
    {
        if (LongBox.Around(yard.Area) is not { } box) yield break;
        var finder = new AreaFinder(open);
        var places = new List<Vector2>();
        for (float across = Width / 2; across < box.Width; across += Step)
            for (float along = Length / 2; along < box.Length; along += Step)
            {
                var spot = new Vector2(along, across);
                var place = new GoodsPlace(box.At(along, across), box.Along, places.Count + 1);
                if (places.Exists(other => IsClose(other, spot)) || !Array.TrueForAll(place.Corners, finder.Has)) continue;
                places.Add(spot);
                if (places.Count % ToGap > 0) yield return place;
            }

        static bool IsClose(Vector2 one, Vector2 other) => MathF.Abs(one.X - other.X) < Length + Gap && MathF.Abs(one.Y - other.Y) < Width + Gap;
    }
}
