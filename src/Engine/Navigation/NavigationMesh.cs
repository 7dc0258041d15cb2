using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.Engine.Navigation;

/// <summary>
/// A navigation mesh (navmesh) for walkers of one size: tiles that come and go with the city, joined along their borders. Used on the main
/// thread alone; the tiles themselves are built by workers.
/// </summary>
public sealed class NavigationMesh
{
    /// <summary>
    /// Vertical tolerance in metres: true heights are known at the corners only, so a point may be this far above or below the mesh and still lie on
    /// it.
    /// </summary>
    internal const float HeightTolerance = 2.5f;

    private const float NarrowestGap = 0.05f, HighestStep = 1;

    /// <summary>
    /// Seconds for which a changed tile waits for more changes. A blast knocks several props loose, and each cut keeps a worker busy for some milliseconds.
    /// </summary>
    private const double Patience = 0.5;

    /// <summary>From this number of tiles on it is a city.</summary>
    private const int CityTiles = 6;

    private readonly Dictionary<(int X, int Z), TileSlot> byPlace = [];
    private readonly List<TileSlot?> slots = [];
    private readonly List<NavigationObstacle> obstacles;
    private readonly PathSearch search;
    private readonly Action<TileSlot> join;

    internal NavigationMesh(List<NavigationObstacle> obstacles)
    {
        this.obstacles = obstacles;
        search = new(slots);
        join = Join;
    }

    /// <summary>Whether anybody has searched for a path yet.</summary>
    public bool WasAsked { get; private set; }

    public void Add(NavigationTile tile)
    {
        Remove(tile.X, tile.Z);
        int index = slots.IndexOf(null);
        if (index < 0)
        {
            index = slots.Count;
            slots.Add(null);
        }
        var slot = new TileSlot(index, tile, join);
        slots[index] = slot;
        byPlace[(tile.X, tile.Z)] = slot;
        if (byPlace.Count == CityTiles) search.MakeRoom();
        foreach (var obstacle in obstacles) slot.IsStale |= Covers(slot, obstacle);
        PartFromNeighbours(slot);
    }

    public void Remove(int x, int z)
    {
        if (!byPlace.Remove((x, z), out var slot)) return;
        slots[slot.Index] = null;
        slot.Leave();
        PartFromNeighbours(slot);
    }

    /// <summary>The nearest walkable point within reach.</summary>
    public Vector3? Nearest(Vector3 place, float reach)
    {
        WasAsked = true;
        return Find(place, reach, out var found) >= 0 ? found : null;
    }

    /// <summary>Finds the shortest path and writes its corners, start and end included, to a list. Both may be a reach away from the mesh.</summary>
    public PathResult FindPath(Vector3 from, Vector3 to, List<Vector3> corners, float reach = 10)
    {
        corners.Clear();
        int start = Find(from, reach, out var first);
        if (start < 0) return PathResult.None;
        int goal = Find(to, reach, out var last);
        return search.Find(start, first, goal, goal < 0 ? to : last, corners);
    }

    /// <summary>The distance between two points, ignoring small differences in height.</summary>
    internal static float Distance(Vector3 onMesh, Vector3 place)
    {
        float height = MathF.Max(0, MathF.Abs(onMesh.Y - place.Y) - HeightTolerance);
        return MathF.Sqrt(Triangles2D.FlatDistance(onMesh, place) + height * height);
    }

    /// <summary>Marks the tiles around an obstacle that came or went.</summary>
    internal void Changed(NavigationObstacle obstacle)
    {
        foreach (var slot in byPlace.Values) slot.IsStale |= Covers(slot, obstacle);
    }

    /// <summary>Sends changed tiles to workers and takes over finished ones.</summary>
    /// <param name="now">Seconds of the clock.</param>
    /// <param name="wait">Whether to wait for the workers.</param>
    internal void Refresh(double now, bool wait)
    {
        foreach (var slot in byPlace.Values)
        {
            if (slot.TakeOver(wait)) PartFromNeighbours(slot);
            if (!slot.IsStale || slot.IsCutting || now < (slot.CutAt ??= now + Patience)) continue;
            StartCutting(slot);
            if (wait && slot.TakeOver(wait)) PartFromNeighbours(slot);
        }
    }

    /// <summary>
    /// Starts a worker on one tile. PERF: a query that makes pairs of them is compiled only when it first runs, even in a published build: in the middle
    /// of the first fight.
    /// </summary>
    private void StartCutting(TileSlot slot)
    {
        List<(Area Outline, float Height)> near = [];
        foreach (var obstacle in obstacles)
            if (Covers(slot, obstacle)) near.Add((obstacle.Outline, obstacle.Height));
        slot.StartCutting(near);
    }

    private static bool Covers(TileSlot slot, NavigationObstacle obstacle)
    {
        var (least, most) = (obstacle.Min - new Vector2(2 * slot.Whole.Radius), obstacle.Max + new Vector2(2 * slot.Whole.Radius));
        var corner = new Vector2(slot.Whole.X, slot.Whole.Z) * NavigationTile.Size;
        return least.X < corner.X + NavigationTile.Size && most.X > corner.X && least.Y < corner.Y + NavigationTile.Size && most.Y > corner.Y;
    }

    private int Find(Vector3 place, float reach, out Vector3 found)
    {
        found = default;
        int best = -1;
        // A place exactly as far away as the reach still counts.
        reach = MathF.BitIncrement(reach);
        int left = TileAt(place.X - reach), right = TileAt(place.X + reach), low = TileAt(place.Z - reach), high = TileAt(place.Z + reach);
        for (int z = low; z <= high; z++)
        for (int x = left; x <= right; x++)
        {
            if (!byPlace.TryGetValue((x, z), out var slot) || !slot.Current.FindNearest(place, ref reach, out int triangle, out var nearest)) continue;
            best = slot.Index << 16 | triangle;
            found = nearest;
        }
        return best;
    }

    private static int TileAt(float place) => (int)MathF.Floor(place / NavigationTile.Size);

    /// <summary>Lets a changed tile and those around it find their passages anew.</summary>
    private void PartFromNeighbours(TileSlot slot)
    {
        for (int z = -1; z <= 1; z++)
        for (int x = -1; x <= 1; x++)
            if (byPlace.TryGetValue((slot.Whole.X + x, slot.Whole.Z + z), out var near)) near.Part();
    }

    /// <summary>Finds the passages of a tile to its neighbours.</summary>
    private void Join(TileSlot slot)
    {
        var (x, z) = (slot.Whole.X, slot.Whole.Z);
        JoinSide(slot, 0, (x - 1, z));
        JoinSide(slot, 1, (x + 1, z));
        JoinSide(slot, 2, (x, z - 1));
        JoinSide(slot, 3, (x, z + 1));
    }

    private void JoinSide(TileSlot slot, int side, (int, int) place)
    {
        if (!byPlace.TryGetValue(place, out var other)) return;
        // West meets east and south meets north.
        foreach (int edge in slot.Current.BorderEdges[side])
        foreach (int facing in other.Current.BorderEdges[side ^ 1])
        {
            var (from, to) = slot.Current.EndsOf(edge);
            var (start, end) = other.Current.EndsOf(facing);
            int axis = side < 2 ? 2 : 0;
            float length = to[axis] - from[axis];
            // The facing edge runs the other way.
            float least = Math.Clamp((end[axis] - from[axis]) / length, 0, 1), most = Math.Clamp((start[axis] - from[axis]) / length, 0, 1);
            if ((most - least) * MathF.Abs(length) < NarrowestGap) continue;
            var (right, left) = (Vector3.Lerp(from, to, least), Vector3.Lerp(from, to, most));
            var middle = (left + right) / 2;
            if (MathF.Abs(Triangles2D.NearestOnLine(start, end, middle).Y - middle.Y) > HighestStep) continue;
            slot.AddPassage(edge / 3, other.Index << 16 | (facing / 3), left, right);
        }
    }
}
