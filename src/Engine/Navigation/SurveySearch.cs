using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Navigation;

/// <summary>An incremental A* search over a <see cref="GroundSurvey"/>. It allocates nothing once it has seen its longest path.</summary>
public sealed class SurveySearch(GroundSurvey survey)
{
    /// <summary>Limit of cells visited before the search goes as near as it can: about 1,400 square metres.</summary>
    private const int MostLooks = 9000;

    /// <summary>Progress in metres toward a far goal at which the path ends; the walker searches again from there.</summary>
    private const float FarEnough = 25;

    /// <summary>Weight of the heuristic. Above 1 the search is far quicker, and its paths a little longer.</summary>
    private const float Haste = 1.6f;

    /// <summary>Weight of the remaining height in the heuristic, so that stairs are taken as soon as they are found.</summary>
    private const float HeightWeight = 4;

    /// <summary>How far below a start and below a goal, which may jump or fly, ground is searched for.</summary>
    private const float StartDepth = 3, GoalDepth = 12;

    /// <summary>Distance in metres that counts as arrival for a goal that lies inside something solid.</summary>
    private const float BuriedReach = 4;

    /// <summary>The longest straight segment, in cells.</summary>
    private const int LongestLeg = 64;

    /// <summary>
    /// Room for all that a search visits, and for the cells at its edge that it only sees. The lists would else grow by a megabyte in the middle of a
    /// fight.
    /// </summary>
    private const int UsualCells = MostLooks * 2;

    private readonly PriorityQueue<int, float> open = new(UsualCells);
    private readonly Dictionary<long, int> known = new(UsualCells);
    private readonly List<Note> notes = new(UsualCells);
    private readonly List<SurveyCell> way = [];
    private Vector3 from, goal;
    private int looks, nearest;
    private float startDistance, reach;
    private bool hugsWalls;

    /// <summary>Starts a search. False where there is no ground to start on.</summary>
    /// <param name="start">Where the way starts.</param>
    /// <param name="to">Where it should end.</param>
    /// <param name="alongWalls">
    /// Crosses open ground only straight toward the goal and else follows walls: its ways are longer, but it finds the gate of a large yard.
    /// </param>
    public bool Begin(Vector3 start, Vector3 to, bool alongWalls = false)
    {
        hugsWalls = alongWalls;
        open.Clear();
        known.Clear();
        notes.Clear();
        if (survey.Find(start, StartDepth) is not { } first) return false;
        var last = survey.Find(to, GoalDepth);
        (from, goal, looks, nearest) = (start, last?.Place ?? to, 0, 0);
        reach = last != null ? GroundSurvey.CellSize : BuriedReach;
        startDistance = DistanceLeft(first);
        Enter(first, before: -1, walked: 0);
        return true;
    }

    /// <summary>
    /// Continues the search within a budget of work. When it is done, it writes the path's corners to the list and returns the result.
    /// </summary>
    /// <param name="work">In cells that are known; probing a new one costs about a hundred.</param>
    /// <param name="corners">Start and end included.</param>
    public PathResult? Advance(int work, List<Vector3> corners)
    {
        int begun = survey.Work;
        while (looks < MostLooks && open.TryDequeue(out int index, out _))
        {
            var note = notes[index];
            if (note.IsDone) continue;
            notes[index] = note with { IsDone = true };
            looks++;
            float left = DistanceLeft(note.Cell);
            if (left < DistanceLeft(notes[nearest].Cell)) nearest = index;
            if (left < reach) return Finish(corners, PathResult.Complete);
            if (left > FarEnough && startDistance - left > FarEnough) break;
            if (!hugsWalls || !CrossOpenGround(index, note)) Spread(index, note);
            if (survey.Work - begun > work) return null;
        }

        return Finish(corners, PathResult.Partial);
    }

    private float DistanceLeft(SurveyCell cell) => (goal - cell.Place).Flat().Length() + HeightWeight * MathF.Abs(goal.Y - cell.Height);

    /// <summary>Jumps over open ground: expands only the neighbour nearest to the goal. False where a wall or an edge is next to the cell.</summary>
    private bool CrossOpenGround(int index, in Note note)
    {
        var best = note.Cell;
        for (int right = -1; right <= 1; right += 2)
        {
            if (survey.Step(note.Cell, right, 0) is not { } aside || survey.Step(note.Cell, 0, right) is not { } along
                || survey.Step(aside, 0, -1) is not { } behind || survey.Step(aside, 0, 1) is not { } ahead) return false;
            foreach (var cell in (ReadOnlySpan<SurveyCell>)[aside, along, behind, ahead])
                if (DistanceLeft(cell) < DistanceLeft(best)) best = cell;
        }

        if (best == note.Cell) return false;
        Enter(best, index, note.Walked + (best.Place - note.Cell.Place).Flat().Length());
        return true;
    }

    private void Spread(int index, in Note note)
    {
        const float straight = GroundSurvey.CellSize, slant = straight * 1.4142f;
        var (behind, ahead) = (survey.Step(note.Cell, 0, -1), survey.Step(note.Cell, 0, 1));
        for (int right = -1; right <= 1; right += 2)
        {
            if ((right < 0 ? behind : ahead) is { } along) Enter(along, index, note.Walked + straight);
            if (survey.Step(note.Cell, right, 0) is not { } aside) continue;
            Enter(aside, index, note.Walked + straight);
            // Slantwise only where both cells beside the step are free: a thin wall would slip between the others.
            if (behind != null && survey.Step(aside, 0, -1) is { } before) Enter(before, index, note.Walked + slant);
            if (ahead != null && survey.Step(aside, 0, 1) is { } beyond) Enter(beyond, index, note.Walked + slant);
        }
    }

    private void Enter(SurveyCell cell, int before, float walked)
    {
        if (!known.TryGetValue(cell.Key, out int index))
        {
            known[cell.Key] = index = notes.Count;
            notes.Add(default);
        }
        else if (notes[index].IsDone || notes[index].Walked <= walked) return;

        notes[index] = new(cell, before, walked, IsDone: false);
        open.Enqueue(index, walked + Haste * DistanceLeft(cell));
    }

    /// <summary>Writes the path without the cells on straight segments.</summary>
    private PathResult Finish(List<Vector3> corners, PathResult result)
    {
        way.Clear();
        for (int index = nearest; index >= 0; index = notes[index].Before) way.Add(notes[index].Cell);
        way.Reverse();
        corners.Clear();
        corners.Add(from);
        for (int at = 0; at < way.Count - 1;)
        {
            // Bisects for a cell that is far along and still in a straight line.
            int reached = at + 1;
            for (int stride = LongestLeg / 2; stride > 0; stride /= 2)
                if (Math.Min(reached + stride, way.Count - 1) is var next && next > reached && IsStraight(way[at], way[next])) reached = next;
            corners.Add(way[at = reached].Place);
        }

        return result;
    }

    /// <summary>Whether all cells under the line between two are free and connected.</summary>
    private bool IsStraight(SurveyCell start, SurveyCell end)
    {
        int wide = Math.Abs(end.X - start.X), deep = Math.Abs(end.Z - start.Z), right = Math.Sign(end.X - start.X),
            ahead = Math.Sign(end.Z - start.Z);
        SurveyCell? cell = start;
        for (int x = 0, z = 0; cell is { } here && (x < wide || z < deep);)
        {
            bool goesAside = (1 + 2 * x) * deep < (1 + 2 * z) * wide;
            // Where the line bends round a cell, the one on its other side must be free as well.
            if (wide > 0 && deep > 0 && x + z > 0 && x < wide && z < deep && survey.Step(here, goesAside ? 0 : right, goesAside ? ahead : 0) == null)
                return false;
            cell = survey.Step(here, goesAside ? right : 0, goesAside ? 0 : ahead);
            if (goesAside) x++;
            else z++;
        }

        return cell?.Key == end.Key;
    }

    private readonly record struct Note(SurveyCell Cell, int Before, float Walked, bool IsDone);
}
