using System.Numerics;
using Halyard.City.Land;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>
/// Generates what pavements and squares have got since they were laid: trenches from the road to a house and mends, both filled with concrete, iron covers, and in quiet
/// streets a hopscotch in chalk.
/// </summary>
/// <param name="pavements">Where they lie on the ground.</param>
internal sealed class PavementWear(Ground ground, AreaFinder pavements)
{
    /// <summary>Least width in metres of a pavement with wear, its mean distance from one to the next, and what it keeps from the kerb.</summary>
    private const float Narrowest = 2, Apart = 7.5f, FromKerb = 0.5f;

    /// <summary>Square metres of a square or a paved yard for each mend or row of covers.</summary>
    private const float GroundForEach = 38;

    /// <summary>Length in metres of a piece that follows the ground, the width of a trench, and what it keeps from both edges of the pavement.</summary>
    private const float Piece = 1.6f, TrenchWidth = 0.55f, Kerbstone = 0.2f;

    /// <summary>Metres of stone between an iron cover and the kerb.</summary>
    private const float BesideCover = 0.3f;

    /// <summary>How far in metres a corner may lie above or below the middle.</summary>
    private const float MostUneven = 0.02f;

    /// <summary>Side in metres of a field of the hopscotch, the width of the chalk, and the size of a number.</summary>
    private const float Field = 0.46f, Chalk = 0.045f, DigitWidth = 0.13f, DigitHeight = 0.24f;

    /// <summary>One place of so many in a quiet street has a hopscotch, which needs a pavement so wide.</summary>
    private const int PlacesForGame = 30;

    private const float GamePavement = 3;

    /// <summary>Width and length in metres of an iron cover.</summary>
    private static readonly Vector2 Cover = new(0.5f, 0.68f);

    /// <summary>The rows of its fields by their numbers.</summary>
    private static readonly string[] Rows = ["1", "2", "3", "45", "6", "78"];

    public IEnumerable<RoadMark> Find(StreetNet streets)
        => streets.Edges.Where(edge => edge is { Street.Level: 0, Kind: { ForCars: true, Cobbled: false, Pavement: >= Narrowest } }).SelectMany(On);

    /// <summary>Mends and covers all over a square or a yard, in line with its flags.</summary>
    public IEnumerable<RoadMark> FindOn(Area square)
    {
        Vector2 min = square.Min, size = square.Max - min;
        var chance = new Random((int)(min.X + 31 * min.Y));
        for (int i = 0; i < size.X * size.Y / GroundForEach; i++)
        {
            var at = min + size * new Vector2(chance.NextSingle(), chance.NextSingle());
            var ahead = chance.Next(2) == 0 ? Vector2.UnitX : Vector2.UnitY;
            float length = float.Lerp(1.2f, 6, chance.NextSingle()), width = float.Lerp(0.6f, 1.4f, chance.NextSingle());
            RoadMark[] all = [.. chance.Next(3) == 0 ? Covers(at, ahead, chance.Next(1, 4)) : Fill(at, at + ahead * length, width)];
            if (Array.TrueForAll(all, mark => LiesOnPavement(mark, 0)))
                foreach (var mark in all) yield return mark;
        }
    }

    private IEnumerable<RoadMark> On(StreetEdge edge)
    {
        var (kind, chance) = (edge.Kind, new Random(edge.Seed + 2));
        float until = edge.Length - edge.End.Setback;
        foreach (int side in (int[])[-1, 1])
            for (float along = edge.Start.Setback + Between(0, Apart); along < until; along += Between(0.5f, 1.5f) * Apart)
            {
                var (spot, away) = (edge.At(along), Between(kind.HalfWidth + FromKerb, kind.HalfCorridor - FromKerb));
                var (at, ahead) = (spot.Beside(side * away), spot.Ahead);
                bool hasGame = !kind.Signals && kind.Pavement >= GamePavement && chance.Next(PlacesForGame) == 0;
                var marks = hasGame ? Hopscotch(spot.Beside(side * (kind.HalfWidth + kind.HalfCorridor) / 2), ahead) : chance.Next(5) switch
                {
                    0 => Fill(spot.Beside(side * (kind.HalfWidth + Kerbstone)), spot.Beside(side * (kind.HalfCorridor - Kerbstone)), TrenchWidth),
                    1 => Fill(at, at + ahead * Between(1.2f, 4.5f), Between(0.6f, 1.3f)),
                    _ => Covers(at, AlongFlags(ahead), chance.Next(1, 4)),
                };
                RoadMark[] all = [.. marks];
                if (Array.TrueForAll(all, mark => LiesOnPavement(mark, mark.Kind == MarkKind.Cover ? BesideCover : 0)))
                    foreach (var mark in all) yield return mark;
            }

        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());
    }

    private bool LiesOnPavement(RoadMark mark, float margin)
    {
        var ahead = Vector2.Normalize(mark.To - mark.From);
        var (from, to, aside) = (mark.From - ahead * margin, mark.To + ahead * margin, Lines.Right(ahead) * (mark.Width / 2 + margin));
        return Lies(from - aside, mark.HeightFrom) && Lies(from + aside, mark.HeightFrom) && Lies(to - aside, mark.HeightTo) && Lies(to + aside, mark.HeightTo);

        // On a slope one edge would sink into the ground.
        bool Lies(Vector2 corner, float height) => pavements.Has(corner) && MathF.Abs(ground.PavementAt(corner) - height) < MostUneven;
    }

    /// <summary>The direction of the joints between flags that is nearest to another one. They run north and east, whichever way a street leads.</summary>
    private static Vector2 AlongFlags(Vector2 ahead)
        => MathF.Abs(ahead.X) > MathF.Abs(ahead.Y) ? new(MathF.Sign(ahead.X), 0) : new(0, MathF.Sign(ahead.Y));

    private IEnumerable<RoadMark> Fill(Vector2 from, Vector2 to, float width)
    {
        var line = Lines.Divide([from, to], Piece);
        for (int i = 1; i < line.Count; i++) yield return Mark(MarkKind.Filling, line[i - 1], line[i], width);
    }

    private IEnumerable<RoadMark> Covers(Vector2 at, Vector2 ahead, int count) => Repairs.Covers(at, ahead, count, Cover).Select(mark => mark.OnPavement(ground));

    private IEnumerable<RoadMark> Hopscotch(Vector2 at, Vector2 ahead)
    {
        var right = Lines.Right(ahead);
        foreach (string row in Rows)
        {
            for (int i = 0; i < row.Length; i++)
            {
                var corner = at + right * Field * (i - row.Length / 2f);
                Vector2[] outline = [corner, corner + right * Field, corner + (right + ahead) * Field, corner + ahead * Field, corner];
                for (int k = 1; k < outline.Length; k++) yield return Mark(MarkKind.Line, outline[k - 1], outline[k], Chalk);
                var foot = corner + right * Field / 2 + ahead * (Field - DigitHeight) / 2;
                foreach (var (from, to) in RoadLettering.Write(row[i..(i + 1)], foot, ahead, DigitWidth, DigitHeight, Chalk))
                    yield return Mark(MarkKind.Line, from, to, Chalk);
            }
            at += ahead * Field;
        }
    }

    private RoadMark Mark(MarkKind kind, Vector2 from, Vector2 to, float width) => new RoadMark(kind, from, to, width).OnPavement(ground);
}
