using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Roads;

/// <summary>The remaining way points of a driver, with the speed limit at each of them.</summary>
internal sealed class WayPoints
{
    /// <summary>Distance in metres within which a point counts as reached, and the one within which it does after a while.</summary>
    private const float Reach = 5, LazyReach = 14, LazyWayPointCheckTime = 3;

    /// <summary>Distance in metres within which somebody who races has reached a point that lies behind him.</summary>
    private const float RacersReach = 10;

    /// <summary>Speed of somebody who is about to stop, in metres a second.</summary>
    public const float EndSpeed = 8;

    /// <summary>Greatest acceleration in a bend and at the brakes, in metres a second squared.</summary>
    private const float Grip = 8, Braking = 7;

    /// <summary>Distance beside a car's middle from which it no longer drives straight on, in metres.</summary>
    private const float MostAside = 1.2f;

    /// <summary>Distance aside up to which a car only changes lanes, and the one by which a straight lane may bend, in metres.</summary>
    public const float LaneChange = 5;
    private const float Straight = 0.4f;

    /// <summary>
    /// Metres for which a driver who sweeps from lane to lane does so at most, those that he goes aside for each metre ahead at most, and the cosine of
    /// the angle by which the lanes may turn meanwhile.
    /// </summary>
    private const float SweepLength = 45, SweepSlope = 0.15f, SameWay = 0.98f;

    private readonly List<Vector3> points = new(40);
    private readonly List<float> speeds = new(40);
    private int current;
    private float lazyDistanceTimer;

    public float SpeedAtEnd { get; set; } = EndSpeed;

    /// <summary>How many times as fast as others he takes a bend.</summary>
    public float Nerve { get; set; } = 1;

    public int Count => points.Count;

    public bool IsPassed => current >= points.Count;

    /// <summary>The point that comes next, or the last one once all are passed.</summary>
    public Vector3 Current => points[Math.Min(current, points.Count - 1)];

    public Vector3 End => points[^1];

    /// <summary>Speed in metres a second on the arc that leads to a place so far away.</summary>
    /// <param name="sine">Of the angle between that place and where the car looks.</param>
    public static float BendSpeed(float sine, float distance) => MathF.Sqrt(Grip * distance / (2 * MathF.Max(MathF.Abs(sine), 0.01f)));

    public void Clear()
    {
        points.Clear();
        speeds.Clear();
        (current, lazyDistanceTimer) = (0, 0);
    }

    /// <summary>Copies a way, without those of its first points that lie behind the car on its way to the next.</summary>
    /// <param name="movesOver">Whether the driver need not brake to get into the first lane from beside it.</param>
    /// <param name="sweeps">Whether the driver takes long sweeps from lane to lane, for which he need not brake, where the way has short ones.</param>
    public void Set(IReadOnlyList<Vector3> way, Vector3 place, bool movesOver = false, bool sweeps = false)
    {
        Clear();
        int first = 0;
        while (first + 1 < way.Count && Vector3.Dot(way[first + 1] - way[first], place - way[first]) > 0) first++;
        if (movesOver && first + 1 < way.Count) place = InLane(place, way[first], way[first + 1]);
        bool isSweep = false;
        for (int i = first, next; i < way.Count; i = next)
        {
            bool endsSweep = isSweep;
            next = sweeps ? EndOfSweep(way, i) : i + 1;
            isSweep = next > i + 1;
            speeds.Add(next >= way.Count ? SpeedAtEnd : isSweep || endsSweep ? float.PositiveInfinity : BendSpeed(place, way[i], way[next]));
            place = way[i];
            points.Add(place);
        }
    }

    /// <summary>Leads the way on from its last point.</summary>
    public void Add(Vector3 point)
    {
        if (points.Count > 1) speeds[^1] = BendSpeed(points[^2], points[^1], point);
        points.Add(point);
        speeds.Add(SpeedAtEnd);
    }

    /// <param name="place">Where the driver is.</param>
    /// <param name="step">Seconds since the last call.</param>
    /// <param name="races">Whether he passes others beside his way, and so may miss its points.</param>
    public void Step(Vector3 place, float step, bool races)
    {
        if (IsPassed) return;
        float distance = Vector3.Distance(place, Current);
        lazyDistanceTimer = distance < LazyReach ? lazyDistanceTimer + step : 0;
        if (distance >= Reach && lazyDistanceTimer <= LazyWayPointCheckTime && !(races && IsPast(place, distance))) return;
        (current, lazyDistanceTimer) = (current + 1, 0);
    }

    /// <summary>Whether somebody is beyond the next point already. He would have to turn round for it in a narrow street.</summary>
    private bool IsPast(Vector3 place, float distance)
        => distance < RacersReach && current + 1 < points.Count
            && Vector3.Dot((points[current + 1] - Current).Flat(), (place - Current).Flat()) > 0;

    /// <summary>The place on the way that a driver steers for: the faster he is, the farther ahead.</summary>
    public Vector3 Aim(Vector3 place, float speed) => Ahead(place, AimDistance(speed));

    /// <summary>The place so many metres ahead on the way, if it leads there straight from the one that a driver steers for now.</summary>
    public Vector3? FindLane(Vector3 place, float speed, float reach)
    {
        Vector3 near = Aim(place, speed), far = Ahead(place, reach), middle = Ahead(place, (AimDistance(speed) + reach) / 2);
        return VelmorUtils.DistancePointLine(middle, near, far) < Straight ? far : null;
    }

    /// <summary>The place so many metres ahead on the way.</summary>
    public Vector3 Ahead(Vector3 place, float metres)
    {
        var from = place;
        for (int i = Math.Min(current, points.Count - 1); i < points.Count; i++)
        {
            float length = Vector3.Distance(from, points[i]);
            if (length >= metres) return i == current ? points[i] : Vector3.Lerp(from, points[i], metres / length);
            (from, metres) = (points[i], metres - length);
        }
        return from;
    }

    /// <summary>The rest of the way, which leads beside itself for the first metres.</summary>
    /// <param name="place">Where the driver is.</param>
    /// <param name="right">Metres to the right by which it does so.</param>
    /// <param name="metres">For how long.</param>
    public List<Vector3> LeadBeside(Vector3 place, float right, float metres)
    {
        const float step = 7;
        List<Vector3> led = [];
        float along = step;
        for (; along < metres; along += step)
        {
            var at = Ahead(place, along);
            led.Add(at + Vector3.Cross(Vector3.UnitY, (Ahead(place, along + step) - at).Flat().Unit()) * right);
        }
        var from = place;
        for (int i = current; i < points.Count; i++)
        {
            along -= Vector3.Distance(from, points[i]);
            from = points[i];
            if (along < 0 || i == points.Count - 1) led.Add(from);
        }
        return led;
    }

    /// <summary>Metres for which the way leads straight on from where a car stands and looks.</summary>
    public float StraightAhead(Transform car, float most)
    {
        float reach = 0, aside = 0;
        for (int i = current; i < points.Count && reach < most; i++)
        {
            var next = car.ToLocal(points[i]);
            float drift = MathF.Abs(next.X);
            if (drift > MostAside) return Math.Clamp(reach + (next.Z - reach) * (MostAside - aside) / (drift - aside), 0, most);
            (reach, aside) = (MathF.Max(next.Z, reach), drift);
        }
        return MathF.Min(reach, most);
    }

    /// <summary>The speed from which all bends ahead can still be taken, in metres a second.</summary>
    public float SafeSpeed(Vector3 place, float most)
    {
        float way = 0, enough = most * most / (2 * Braking);
        var from = place;
        for (int i = current; i < points.Count && way < enough; i++)
        {
            way += Vector3.Distance(from, points[i]);
            most = MathF.Min(most, MathF.Sqrt(Nerve * Nerve * speeds[i] * speeds[i] + 2 * Braking * way));
            from = points[i];
        }
        return most;
    }

    private static float AimDistance(float speed) => 4 + MathF.Abs(speed) * 0.35f;

    /// <summary>The place beside a car in the lane to which it moves over.</summary>
    private static Vector3 InLane(Vector3 place, Vector3 first, Vector3 next)
    {
        Vector3 along = (next - first).Flat().Unit(), off = place - first, foot = first + along * Vector3.Dot(off, along);
        return Vector3.Distance(foot.Flat(), place.Flat()) < LaneChange ? foot : place;
    }

    /// <summary>The point to which a way that changes lanes soon can lead at once: the last one near by in the other lane. Else the next.</summary>
    private static int EndOfSweep(IReadOnlyList<Vector3> way, int from)
    {
        int end = from + 1;
        if (end >= way.Count) return end;
        var along = (way[end] - way[from]).Flat().Unit();
        for (int i = from + 2; i + 1 < way.Count && Vector3.Distance(way[from], way[i]) < SweepLength; i++)
        {
            var off = (way[i] - way[from]).Flat();
            float ahead = Vector3.Dot(off, along), aside = (off - along * ahead).Length();
            if (aside > LaneChange) break;
            if (aside > MostAside && aside < ahead * SweepSlope && Vector3.Dot((way[i + 1] - way[i]).Flat().Unit(), along) > SameWay) end = i;
        }
        return end;
    }

    /// <summary>The speed of a bend, by the circle that touches both its legs.</summary>
    private static float BendSpeed(Vector3 from, Vector3 at, Vector3 to)
    {
        Vector3 into = (at - from).Flat(), away = (to - at).Flat();
        float turn = float.DegreesToRadians(Vectors.Angle(into, away)), leg = MathF.Min(into.Length(), away.Length());
        return turn < 0.02f ? float.PositiveInfinity : MathF.Sqrt(Grip * leg / (2 * MathF.Tan(MathF.Min(turn, 3) / 2)));
    }
}
