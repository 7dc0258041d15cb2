using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>A* over the triangles of a navmesh, followed by the funnel algorithm. Allocates nothing once it has seen its longest path.</summary>
internal sealed class PathSearch(List<TileSlot?> slots)
{
    /// <summary>Limit of triangles visited before a search goes as near to the goal as it can. A goal in a closed yard is given up sooner.</summary>
    private const int MostLooks = 12_000, MostLooksForEnclosed = 1500;

    /// <summary>Largest number of triangles of a closed yard.</summary>
    private const int LargestYard = 80;

    /// <summary>Weight of the heuristic. Above 1 long paths are found in a tenth of the time and grow longer by half a per cent.</summary>
    private const float Haste = 1.15f;

    /// <summary>Triangles that the longest searches see.</summary>
    private const int CityNotes = 1 << 14;

    private readonly PriorityQueue<int, float> open = new();
    private readonly List<SearchNote> way = [];
    private readonly Queue<int> yard = new();
    private SearchNote[] notes = new SearchNote[1024];
    private int noted;
    private Vector3 end;

    public PathResult Find(int start, Vector3 from, int goal, Vector3 to, List<Vector3> corners)
    {
        int mostLooks = goal < 0 || IsEnclosed(goal, start) ? MostLooksForEnclosed : MostLooks;
        noted = 0;
        end = to;
        open.Clear();
        Note(start) = new() { Triangle = start, At = from, Before = -1 };
        open.Enqueue(start, 0);
        int nearest = start;
        float least = Vector3.DistanceSquared(from, to);
        for (int looks = 0; looks < mostLooks && open.TryDequeue(out int triangle, out _); looks++)
        {
            ref var note = ref Note(triangle);
            if (note.IsDone) continue;
            note.IsDone = true;
            if (triangle == goal)
            {
                Trace(goal, from, to, corners);
                return PathResult.Complete;
            }
            float distance = Vector3.DistanceSquared(note.At, to);
            if (distance < least) (least, nearest) = (distance, triangle);
            Spread(triangle, note);
        }
        var slot = slots[nearest >> 16]!;
        var (a, b, c) = slot.Current.CornersOf(nearest & 0xffff);
        Trace(nearest, from, Triangles2D.Nearest(a, b, c, to), corners);
        return PathResult.Partial;
    }

    /// <summary>Makes room for searches through a whole city. The list would else grow by a megabyte in the middle of a drive.</summary>
    public void MakeRoom()
    {
        if (notes.Length < CityNotes) notes = new SearchNote[CityNotes];
        open.EnsureCapacity(CityNotes);
    }

    /// <summary>
    /// A triangle's note in this search, new at the first call. PERF: tiles only keep places in one list of notes, so that nothing has to be cleared
    /// and a tile that somebody crosses costs four bytes a triangle. A place is valid if the note there is the triangle's own.
    /// </summary>
    private ref SearchNote Note(int triangle)
    {
        ref int place = ref slots[triangle >> 16]!.Notes[triangle & 0xffff];
        if ((uint)place < noted && notes[place].Triangle == triangle) return ref notes[place];
        if (noted == notes.Length) Array.Resize(ref notes, noted * 2);
        place = noted++;
        notes[place] = new() { Triangle = triangle, Walked = float.PositiveInfinity };
        return ref notes[place];
    }

    /// <summary>Whether the goal lies in a small closed area without the start.</summary>
    private bool IsEnclosed(int goal, int start)
    {
        noted = 0;
        yard.Clear();
        Reach(goal);
        for (int looks = 0; yard.TryDequeue(out int triangle); looks++)
        {
            if (triangle == start || looks == LargestYard) return false;
            var slot = slots[triangle >> 16]!;
            int local = triangle & 0xffff;
            for (int edge = local * 3; edge < local * 3 + 3; edge++)
                if (slot.Current.Neighbours[edge] is var next and >= 0) Reach(slot.Index << 16 | next);
            for (int i = slot.FirstPassage(local); i >= 0; i = slot.PassageAt(i).Next) Reach(slot.PassageAt(i).To);
        }
        return true;

        void Reach(int triangle)
        {
            ref var note = ref Note(triangle);
            if (note.IsDone) return;
            note.IsDone = true;
            yard.Enqueue(triangle);
        }
    }

    private void Spread(int triangle, in SearchNote note)
    {
        var slot = slots[triangle >> 16]!;
        int local = triangle & 0xffff;
        for (int edge = local * 3; edge < local * 3 + 3; edge++)
        {
            int next = slot.Current.Neighbours[edge];
            if (next < 0) continue;
            // Out of a triangle that lies to the left of its edge, the edge's end is on the left hand.
            var (right, left) = slot.Current.EndsOf(edge);
            Enter(slot.Index << 16 | next, triangle, note, left, right);
        }
        for (int i = slot.FirstPassage(local); i >= 0; i = slot.PassageAt(i).Next)
        {
            var passage = slot.PassageAt(i);
            Enter(passage.To, triangle, note, passage.Left, passage.Right);
        }
    }

    private void Enter(int triangle, int before, in SearchNote last, Vector3 left, Vector3 right)
    {
        ref var note = ref Note(triangle);
        if (note.IsDone) return;
        var at = CrossingOf(last.At, end, left, right);
        float walked = last.Walked + Vector3.Distance(last.At, at);
        if (note.Walked <= walked) return;
        note = new() { Triangle = triangle, At = at, Walked = walked, Before = before, Left = left, Right = right };
        open.Enqueue(triangle, walked + Haste * Vector3.Distance(at, end));
    }

    /// <summary>The point where the straight line to the goal crosses an edge, or the nearer end of the edge.</summary>
    private static Vector3 CrossingOf(Vector3 from, Vector3 to, Vector3 left, Vector3 right)
    {
        float before = Triangles2D.Side(from, to, left), after = Triangles2D.Side(from, to, right);
        float share = before == after ? 0.5f : Math.Clamp(before / (before - after), 0, 1);
        return Vector3.Lerp(left, right, share);
    }

    private void Trace(int last, Vector3 from, Vector3 to, List<Vector3> corners)
    {
        way.Clear();
        for (int triangle = last; Note(triangle).Before >= 0; triangle = Note(triangle).Before) way.Add(Note(triangle));
        way.Reverse();
        corners.Add(from);
        Pull(to, corners);
    }

    /// <summary>
    /// The funnel algorithm: finds the shortest path through the portals. Each one narrows the funnel, and where one lies wholly beside it, the
    /// path gets a corner.
    /// </summary>
    private void Pull(Vector3 to, List<Vector3> corners)
    {
        var top = corners[^1];
        var (left, right) = (top, top);
        int leftAt = 0, rightAt = 0;
        for (int i = 0; i <= way.Count; i++)
        {
            var (newLeft, newRight) = i < way.Count ? (way[i].Left, way[i].Right) : (to, to);
            if (Triangles2D.Side(top, right, newRight) >= 0)
            {
                if (IsSame(top, right) || Triangles2D.Side(top, left, newRight) < 0) (right, rightAt) = (newRight, i);
                else
                {
                    Bend(left, leftAt, ref i);
                    continue;
                }
            }
            if (Triangles2D.Side(top, left, newLeft) > 0) continue;
            if (IsSame(top, left) || Triangles2D.Side(top, right, newLeft) > 0) (left, leftAt) = (newLeft, i);
            else Bend(right, rightAt, ref i);
        }
        AddCorner(corners, to);

        void Bend(Vector3 corner, int cornerAt, ref int i)
        {
            AddCorner(corners, corner);
            (top, left, right) = (corner, corner, corner);
            i = leftAt = rightAt = cornerAt;
        }
    }

    private static bool IsSame(Vector3 a, Vector3 b) => Triangles2D.FlatDistance(a, b) < 1e-6f;

    private static void AddCorner(List<Vector3> corners, Vector3 corner)
    {
        if (!IsSame(corners[^1], corner)) corners.Add(corner);
    }
}
