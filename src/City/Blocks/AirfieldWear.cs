using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look.Landmarks.WindrowField;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// Generates what aeroplanes leave on an airfield: rubber where they touch down, tracks along the taxiways and to the stands, and oil. The apron has a
/// yellow line to every stand, a numbered box round it, and a road for those who load.
/// </summary>
internal sealed class AirfieldWear(Ground ground)
{
    /// <summary>Length in metres of a piece that follows the ground.</summary>
    private const float Piece = 5;

    /// <summary>Landings that have left their rubber at each end of a runway, and where they begin, how long and how far from its middle they are.</summary>
    private const int Landings = 14;

    private const float FirstTouch = 45, LastTouch = 120, ShortestTrack = 25, LongestTrack = 80, BesideMiddle = 6.5f;

    private const float NarrowestRunway = 25, TaxiStrength = 0.75f, ApronStrength = 0.3f;

    /// <summary>Of the apron's paint, in metres: the width of guiding and other lines, half the size of a stand, and a dash of the road and its gap.</summary>
    private const float GuideWidth = 0.3f, LineWidth = 0.15f, HalfStand = 7.5f, Dash = 3, DashGap = 3;

    private const float DigitWidth = 1.1f, DigitHeight = 2.2f, Brush = 0.26f;

    /// <summary>Metres from one word on the road of those who load to the next.</summary>
    private const float WordsApart = 40;

    /// <summary>Size in metres of a bay of concrete as its picture shows it, and the share of the corners from which grass grows.</summary>
    private const float Bay = 4, GrownJoints = 0.45f;

    /// <summary>Stains on each stand, and how large they are in metres.</summary>
    private const int StainsOnStand = 9;

    private const float SmallestStain = 0.3f, LargestStain = 0.8f;

    public IEnumerable<WheelTrack> FindTracks(IEnumerable<PlacedSite> sites)
    {
        foreach (var site in sites)
        {
            var frame = new Frame(site);
            var chance = new Random((int)site.Plan.At.X);
            float half = site.Plan.Depth / 2;
            if (site.Plan.Shape == "apron")
            {
                foreach (var track in Roll(frame, new(Apron.Guide, -half), new(Apron.Guide, half), _ => ApronStrength)) yield return track;
                foreach (var (x, z) in Apron.Stands(site.Plan))
                    foreach (var track in Roll(frame, new(Apron.Guide, z), new(x, z), _ => ApronStrength)) yield return track;
            }
            else if (site.Plan.Width < NarrowestRunway)
            {
                foreach (var track in Roll(frame, new(0, -half), new(0, half), _ => TaxiStrength)) yield return track;
            }
            else
            {
                foreach (int end in (int[])[-1, 1])
                    for (int i = 0; i < Landings; i++)
                    {
                        float aside = BesideMiddle * (chance.NextSingle() + chance.NextSingle() - 1);
                        float from = half - float.Lerp(FirstTouch, LastTouch, chance.NextSingle());
                        float length = float.Lerp(ShortestTrack, LongestTrack, chance.NextSingle());
                        Vector2 touch = new(aside, end * from), lift = new(aside + chance.NextSingle() - 0.5f, end * (from - length));
                        // It is thickest soon after the wheels have touched.
                        foreach (var track in Roll(frame, touch, lift, share => 2 * MathF.Min(3 * share, 1 - share)))
                            yield return track;
                    }
            }
        }
    }

    public IEnumerable<RoadMark> FindMarks(IEnumerable<PlacedSite> sites)
    {
        foreach (var site in sites.Where(site => site.Plan.Shape == "apron"))
        {
            var frame = new Frame(site);
            var chance = new Random((int)site.Plan.At.X);
            float half = site.Plan.Depth / 2, edge = site.Plan.Width / 2 - 1;
            foreach (var mark in Line(MarkKind.Divider, GuideWidth, new(Apron.Guide, -half), new(Apron.Guide, half))) yield return mark;
            foreach (float x in (float[])[Apron.RoadFrom, Apron.RoadTo])
                for (float z = -half + 2; z < half - Dash; z += Dash + DashGap)
                    foreach (var mark in Line(MarkKind.Line, LineWidth, new(x, z), new(x, z + Dash))) yield return mark;
            foreach (var mark in Line(MarkKind.Line, LineWidth, new(edge, -half), new(edge, half))) yield return mark;
            for (float z = WordsApart / 2 - half; z < half; z += WordsApart)
                foreach (int way in (int[])[-1, 1])
                {
                    var foot = frame.At(new((Apron.RoadFrom + Apron.RoadTo) / 2, z + way * 2));
                    foreach (var (from, to) in RoadLettering.Write("SLOW", foot, frame.Way(new(0, way)), 0.6f, 2.4f, LineWidth))
                        yield return Mark(MarkKind.Line, from, to, LineWidth);
                }
            foreach (var (x, z) in Apron.Stores)
            {
                float left = x - Apron.HalfStore, right = x + Apron.HalfStore, back = z - Apron.HalfStore, front = z + Apron.HalfStore;
                Vector2[] box = [new(left, back), new(right, back), new(right, front), new(left, front), new(left, back)];
                for (int k = 1; k < box.Length; k++)
                    foreach (var mark in Line(MarkKind.Divider, LineWidth, box[k - 1], box[k])) yield return mark;
            }
            foreach (var tuft in FindTufts(site.Area, chance)) yield return tuft;
            foreach (var (i, (x, z)) in Apron.Stands(site.Plan).Index())
            {
                foreach (var mark in Line(MarkKind.Divider, GuideWidth, new(Apron.Guide, z), new(x - 2, z))) yield return mark;
                foreach (var mark in Line(MarkKind.Divider, GuideWidth, new(x - 2, z - 1.5f), new(x - 2, z + 1.5f))) yield return mark;
                float front = x + HalfStand, back = x - HalfStand;
                Vector2[] box = [new(front, z - HalfStand), new(back, z - HalfStand), new(back, z + HalfStand), new(front, z + HalfStand)];
                for (int k = 1; k < box.Length; k++)
                    foreach (var mark in Line(MarkKind.Line, LineWidth, box[k - 1], box[k])) yield return mark;
                // Whoever rolls in reads it.
                var up = frame.Way(-Vector2.UnitX);
                foreach (var (from, to) in RoadLettering.Write($"{i + 1}", frame.At(new(x + HalfStand + 1, z + 3.5f)), up, DigitWidth, DigitHeight, Brush))
                    yield return Mark(MarkKind.Divider, from, to, Brush);
                for (int k = 0; k < StainsOnStand; k++)
                {
                    var at = new Vector2(x, z) + HalfStand * new Vector2(2 * chance.NextSingle() - 1, 2 * chance.NextSingle() - 1);
                    float radius = float.Lerp(SmallestStain, LargestStain, chance.NextSingle() * chance.NextSingle());
                    yield return Mark(MarkKind.Stain, frame.At(at - Vector2.UnitY * radius), frame.At(at + Vector2.UnitY * radius), 2 * radius);
                }
            }

            IEnumerable<RoadMark> Line(MarkKind kind, float width, Vector2 from, Vector2 to)
            {
                var posts = Lines.Divide([frame.At(from), frame.At(to)], Piece);
                for (int i = 1; i < posts.Count; i++) yield return Mark(kind, posts[i - 1], posts[i], width);
            }
        }
    }

    /// <summary>Grass that grows out of the joints between the bays of concrete, most where they meet.</summary>
    private IEnumerable<RoadMark> FindTufts(Area apron, Random chance)
    {
        var inside = new AreaFinder(apron);
        for (float x = MathF.Ceiling(apron.Min.X / Bay) * Bay; x < apron.Max.X; x += Bay)
            for (float z = MathF.Ceiling(apron.Min.Y / Bay) * Bay; z < apron.Max.Y; z += Bay)
            {
                if (chance.NextSingle() > GrownJoints) continue;
                var along = chance.Next(2) == 0 ? Vector2.UnitX : Vector2.UnitY;
                Vector2 from = new Vector2(x, z) - along * (0.5f * chance.NextSingle()), to = from + along * float.Lerp(0.6f, 3.4f, chance.NextSingle());
                if (inside.Has(from) && inside.Has(to)) yield return Mark(MarkKind.Tuft, from, to, float.Lerp(0.08f, 0.2f, chance.NextSingle()));
            }
    }

    /// <param name="strengthAt">Strength of the track at a share of its way.</param>
    private IEnumerable<WheelTrack> Roll(Frame frame, Vector2 from, Vector2 to, Func<float, float> strengthAt)
    {
        Vector2 start = frame.At(from), end = frame.At(to), ahead = Vector2.Normalize(end - start);
        int pieces = (int)MathF.Ceiling(Vector2.Distance(start, end) / Piece);
        for (int i = 0; i < pieces; i++) yield return new(EndAt(i), EndAt(i + 1));

        TrackEnd EndAt(int i)
        {
            float share = i / (float)pieces;
            var at = Vector2.Lerp(start, end, share);
            return new(at, ahead, ground.PavementAt(at), Math.Clamp(strengthAt(share), 0, 1));
        }
    }

    private RoadMark Mark(MarkKind kind, Vector2 from, Vector2 to, float width) => new(kind, from, to, width, ground.PavementAt(from), ground.PavementAt(to));

    /// <summary>Metres to the right and ahead of a site's middle.</summary>
    private readonly struct Frame(PlacedSite site)
    {
        private readonly Matrix3x2 turn = Matrix3x2.CreateRotation(-float.DegreesToRadians(site.Plan.Turn));
        private readonly Vector2 middle = site.Plan.At;

        public Vector2 At(Vector2 point) => middle + Way(point);

        public Vector2 Way(Vector2 direction) => Vector2.Transform(direction, turn);
    }
}
