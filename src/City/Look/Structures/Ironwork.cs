/*
 * Draws thin structures such as railings, girders, ropes and flags by adding beams, tubes and
 * sheets to the Draft they are called on, in that draft's own coordinates. Nothing is kept between
 * calls, so they may come in any order. The round and square railings only build a path for the
 * general one, and bunting hangs from the same sagging line that serves for ropes and wires. Where
 * a shape depends on IsNear, distant drafts get fewer and thicker pieces or none.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>Draws railings, lattices and lines.</summary>
internal static class Ironwork
{
    public const float RailingHeight = 1.05f;

    /// <summary>
    /// The spacing aimed at; each stretch rounds it so that its posts come out even.
    /// </summary>
    private const float PostSpacing = 2;

    /// <summary>A railing along a path. Its collider is a thin wall.</summary>
    public static void Railing(this Draft at, Finish finish, params ReadOnlySpan<Vector3> path)
    {
        // A distant draft gets neither the bars nor the unseen sheet.
        if (!at.IsNear) return;
        var (fine, top) = (at.Fine, Vector3.UnitY * RailingHeight);
        for (int i = 1; i < path.Length; i++)
        {
            Vector3 from = path[i - 1], to = path[i];
            fine.Beam(finish, from + top, to + top, 0.08f);
            fine.Beam(finish, from + top / 2, to + top / 2, 0.04f);
            int posts = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / PostSpacing));
            // Later stretches skip their first post, because the stretch before has already set
            // one at that corner. A first stretch of 6 m gets four posts, a second one three.
            for (int k = i == 1 ? 0 : 1; k <= posts; k++) fine.At(Vector3.Lerp(from, to, k / (float)posts)).Post(finish, 0.06f, RailingHeight);
            at.Unseen.Sheet(finish, [from, from + top, to + top, to]);
        }
    }

    /// <summary>A railing round a floor, all the way or with a gap behind.</summary>
    public static void RoundRailing(this Draft at, Finish finish, float radius, float degrees = 360)
    {
        // Pieces are about as long as the post spacing, so each gets one span: a full circle of
        // radius 5 is 31.4 m round and has 15. At least 8 keep small circles round.
        int pieces = Math.Max(8, (int)(float.DegreesToRadians(degrees) * radius / PostSpacing));
        at.Railing(finish, Solids.Path(pieces, share => Solids.Polar(degrees * (share - 0.5f), radius)));
    }

    public static void SquareRailing(this Draft at, Finish finish, float width, float depth)
    {
        float x = width / 2, z = depth / 2;
        // The first corner is repeated to close the loop.
        at.Railing(finish, new(-x, 0, -z), new(x, 0, -z), new(x, 0, z), new(-x, 0, z), new(-x, 0, -z));
    }

    /// <summary>A square lattice girder of four chords and braces between them.</summary>
    public static void Lattice(this Draft at, Finish finish, Vector3 from, Vector3 to, float width, float? end = null)
    {
        float length = Vector3.Distance(from, to), last = end ?? width, chord = 0.1f + 0.055f * Math.Max(width, last);
        // Dividing the length by the mean width makes bays about square. A girder 17 m long that
        // tapers from 1.3 to 0.7 has 17 bays near by and 11 from afar.
        int bays = Math.Max(1, (int)MathF.Round(2 * length / (width + last) / (at.IsNear ? 1 : 1.6f)));
        var girder = at.At(from).Towards(to - from);
        if (at.IsSolid) girder.Unseen.Tipped(90).Box(finish, width, length, width, last / width);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            // Each quarter turn draws one chord and the braces of one face; the chord at the
            // face's other edge comes from a neighbouring turn.
            var side = girder.Loose.Rolled(quarter * 90);
            side.Beam(finish, Corner(0, 1), Corner(bays, 1), at.IsNear ? chord : chord * 1.4f);
            for (int bay = 0; bay < bays; bay++)
            {
                // Alternates between -1 and 1, so each brace starts at the chord where the last
                // one ended.
                int slant = bay % 2 * 2 - 1;
                side.Beam(finish, Corner(bay, slant), Corner(bay + 1, -slant), at.IsNear ? chord * 0.55f : chord);
                side.Fine.Beam(finish, Corner(bay + 1, 1), Corner(bay + 1, -1), chord * 0.5f);
            }
        }

        Vector3 Corner(int bay, int sign)
        {
            float share = bay / (float)bays, half = float.Lerp(width, last, share) / 2;
            return new(sign * half, half, length * share);
        }
    }

    /// <summary>A flat truss: a zigzag between two chords.</summary>
    public static void Truss(this Draft at, Finish finish, Vector3 from, Vector3 to, Vector3 apart, float thick)
    {
        // A bay is about one and a half times as long as the truss is high: 12 m at a height of 2
        // gives four. The offset apart must not be zero.
        int bays = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / apart.Length() / 1.5f));
        at.Beam(finish, from, to, thick);
        at.Beam(finish, from + apart, to + apart, thick);
        for (int bay = 0; bay < bays; bay++)
        {
            var peak = Vector3.Lerp(from, to, (bay + 0.5f) / bays) + apart;
            at.Loose.Beam(finish, Vector3.Lerp(from, to, bay / (float)bays), peak, thick * 0.6f);
            at.Loose.Beam(finish, peak, Vector3.Lerp(from, to, (bay + 1f) / bays), thick * 0.6f);
        }
    }

    /// <summary>A rope or wire that sags a little.</summary>
    public static void Line(this Draft at, Finish finish, Vector3 from, Vector3 to, float thick, float sag = 0)
        => at.Loose.Tube(finish, Solids.Sag(from, to, sag, sag == 0 ? 1 : at.IsNear ? 8 : 3), thick);

    /// <summary>A thick rope of three strands.</summary>
    public static void Hawser(this Draft at, Vector3[] path, float thick, Finish? finish = null)
    {
        const int strands = 3;
        var rope = finish ?? Finish.Rope;
        (at.IsNear ? at.Unseen : at).Tube(rope, path, thick);
        if (!at.IsNear) return;
        // Needs at least two points, the first two of them distinct, since they give the starting
        // direction.
        var middle = Rounded(Rounded(path));
        for (int strand = 0; strand < strands; strand++)
        {
            var laid = new Vector3[middle.Length];
            // Starts the strands a third of a turn apart.
            var side = Quaternion.CreateFromAxisAngle((middle[1] - middle[0]).Unit(), strand * MathF.Tau / strands);
            var outwards = Vector3.Transform(Vector3.Transform(Vector3.UnitX, Rotations.Look(middle[1] - middle[0])), side);
            for (int i = 0; i < middle.Length; i++)
            {
                // The first point has no predecessor and borrows the step after it. The turn per
                // step is capped at one radian, so widely spaced points give a looser lay.
                var step = i == 0 ? middle[1] - middle[0] : middle[i] - middle[i - 1];
                // Once round in three and a half thicknesses.
                var twist = Quaternion.CreateFromAxisAngle(step.Unit(), Math.Min(1, step.Length() / thick * MathF.Tau / 3.5f));
                // Carries the direction on from the previous point, so the turns add up along the
                // rope.
                outwards = Vector3.Transform(outwards.Along(step.Unit()).Unit(), twist);
                laid[i] = middle[i] + outwards * (thick * 0.26f);
            }
            at.Loose.Tube(rope.Darker(1 - 0.06f * strand), laid, thick * 0.52f);
        }

        static Vector3[] Rounded(Vector3[] points)
        {
            // Cuts each corner at a quarter and three quarters of its neighbouring stretches but
            // keeps both ends, which doubles the number of points.
            List<Vector3> cut = [points[0]];
            foreach (var (from, to) in points.Zip(points[1..])) cut.AddRange(Vector3.Lerp(from, to, 0.25f), Vector3.Lerp(from, to, 0.75f));
            return [.. cut, points[^1]];
        }
    }

    /// <summary>Small flags on a line.</summary>
    public static void Bunting(this Draft at, Vector3 from, Vector3 to, float sag)
    {
        const float flag = 0.7f;
        var points = Solids.Sag(from, to, sag, (int)(Vector3.Distance(from, to) / flag));
        at.Fine.Line(Finish.Iron, from, to, 0.03f, sag);
        for (int i = 1; i < points.Length; i++)
            at.Fine.Sheet(Finish.Flag(i), [points[i - 1], points[i], (points[i - 1] + points[i]) / 2 - Vector3.UnitY * flag]);
    }

    /// <summary>A pole with a swallow-tailed flag in the west wind.</summary>
    public static void FlagPole(this Draft at, Finish cloth, float height)
    {
        float fly = height * 0.4f, hoist = fly * 0.55f;
        at.Loose.Tube(Finish.White, [Vector3.Zero, new(0, height, 0)], height * 0.035f, height * 0.02f);
        at.Fine.Up(height).Ball(Finish.Brass, 0.14f);
        var forward = at.WayOf(Vector3.UnitZ);
        // Cancels the pole's own heading, so flags fly the same way however their poles are
        // turned.
        var flag = at.Loose.Up(height - hoist - 0.2f).Turned(-float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z)));
        flag.Skin(cloth, 3, 9, Cloth);
        // The same cloth with its rows reversed faces the other way, for the back.
        flag.Skin(cloth, 3, 9, (row, column) => Cloth(2 - row, column));

        Vector3 Cloth(int row, int column)
        {
            // The middle row ends at three quarters of the length, which cuts the swallow tail.
            // Droop and ripple are zero at the pole and grow outwards; the tips hang a quarter of
            // the hoist lower, 0.55 m on a 10 m pole.
            float along = column / 8f * (row == 1 ? 0.75f : 1);
            return new(along * fly, hoist * (row / 2f - along * along * 0.25f), MathF.Sin(along * 9) * along * fly * 0.09f);
        }
    }
}
