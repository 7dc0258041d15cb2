using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>
/// The lane links ahead of a car, and those that its tail is still on. Positions on it are metres from where the car joined the traffic.
/// </summary>
public sealed class LaneWay
{
    private const int MostStretches = 48;

    /// <summary>Speed limit of the old lanes, in metres a second, where two cars only get past each other if one keeps to the side.</summary>
    private const float NarrowLimit = 7;

    private readonly List<Stretch> stretches;
    private readonly GroundedVehicleMap map;
    private int current;

    /// <param name="seed">Chooses the branches after the first link.</param>
    /// <param name="stretches">An empty list for it.</param>
    public LaneWay(GroundedVehicleMap map, RoadPoint from, RoadPoint next, int seed, List<Stretch> stretches)
    {
        (this.map, this.stretches) = (map, stretches);
        Append(new(from, next), 0, seed);
    }

    /// <param name="Rivals">None where nobody crosses it.</param>
    /// <param name="Seed">Chooses the branch at its end.</param>
    public readonly record struct Stretch(LaneLink Link, float Start, float End, LaneLink[] Rivals, int Seed)
    {
        /// <summary>Whether it leads to the next lane. Kept, since each car asks for it several times a second.</summary>
        public bool ChangesLanes { get; } = LaneConflicts.ChangesLanes(Link);
    }

    public List<Stretch> Stretches => stretches;

    /// <summary>Whether two cars can't pass each other where a lane leads to a point.</summary>
    public static bool IsNarrow(RoadPoint point) => point.SpeedLimit <= NarrowLimit;

    public RoadPoint NextNode => stretches[current].Link.To;

    public float PlaceOf(Vector3 position) => stretches[current].End - Vector3.Distance(position, NextNode.Point);

    public Vector3 At(float place)
    {
        var (link, start, end, _, _) = StretchAt(place);
        return Vector3.Lerp(link.From.Point, link.To.Point, ((place - start) / MathF.Max(end - start, 0.01f)).Clamp01());
    }

    /// <summary>The stretch at a place, or the last one where the lane ends before it.</summary>
    public Stretch StretchAt(float place)
    {
        for (int i = 0; ; i++)
            if (stretches[i].End > place || !Has(i + 1)) return stretches[i];
    }

    /// <summary>Moves to the next node; false where the lane ends.</summary>
    public bool Advance()
    {
        if (!Has(current + 1)) return false;
        current++;
        return true;
    }

    public void ForgetBefore(float place)
    {
        for (; current > 0 && stretches[0].End < place; current--) stretches.RemoveAt(0);
    }

    /// <summary>
    /// Finds the first run of links that others cross too, to be driven in one go. A change of lanes is one of its own, since nobody has to wait for it.
    /// </summary>
    /// <param name="from">What ends before this place does not count.</param>
    /// <param name="until">Nor does what begins after this one.</param>
    /// <param name="room">Metres in which the car could wait between two such runs.</param>
    public bool FindPassage(float from, float until, float room, out float gate, out float exit)
    {
        (gate, exit) = (float.NaN, float.NaN);
        for (int i = 0; Has(i) && stretches[i].Start < (float.IsNaN(exit) ? until : exit + room); i++)
        {
            if (stretches[i].End <= from || stretches[i].Rivals.Length == 0) continue;
            bool changesLanes = stretches[i].ChangesLanes;
            if (changesLanes && !float.IsNaN(gate)) break;
            (gate, exit) = (float.IsNaN(gate) ? stretches[i].Start : gate, stretches[i].End);
            if (changesLanes) break;
        }
        return !float.IsNaN(gate);
    }

    /// <summary>Takes the next branch in place of the one that begins there. False where there is only one.</summary>
    public bool TurnElsewhere(float place)
    {
        int turn = current + 1;
        while (turn < stretches.Count && stretches[turn].Start < place) turn++;
        if (turn >= stretches.Count || stretches[turn].Link.From.LinkedPointIndexes.Length < 2) return false;
        stretches.RemoveRange(turn, stretches.Count - turn);
        stretches[^1] = stretches[^1] with { Seed = stretches[^1].Seed + 1 };
        return true;
    }

    /// <summary>Leads to the next lane at the first place between two others where one can change.</summary>
    public void LeaveLane(float after, float before)
    {
        for (int i = current + 1; Has(i) && stretches[i].Start < before; i++)
        {
            var from = stretches[i].Link.From;
            if (from.LinkedPointIndexes.Length < 2 || stretches[i].Start < after) continue;
            if (FindBranch(from, changesLanes: true) is not { } next || next == stretches[i].Link.To) return;
            stretches.RemoveRange(i, stretches.Count - i);
            Append(new(from, next), stretches[^1].End, stretches[^1].Seed);
            return;
        }
    }

    private bool Has(int index)
    {
        while (index >= stretches.Count && stretches.Count < MostStretches && stretches[^1] is { Link.To: { LinkedPointIndexes.Length: > 0 } last, Seed: var seed })
        {
            var next = map.GetNextRandomPoint(last, ref seed);
            // Nobody changes lanes without a reason.
            if (LaneConflicts.ChangesLanes(new(last, next))) next = FindBranch(last, changesLanes: false) ?? next;
            Append(new(last, next), stretches[^1].End, seed);
        }
        return index < stretches.Count;
    }

    private RoadPoint? FindBranch(RoadPoint from, bool changesLanes)
    {
        for (int i = 0; i < from.LinkedPointIndexes.Length; i++)
            if (map.GetNextRandomPoint(from, i) is var next && LaneConflicts.ChangesLanes(new(from, next)) == changesLanes) return next;
        return null;
    }

    private void Append(LaneLink link, float start, int seed)
        => stretches.Add(new(link, start, start + link.Length, map.Conflicts.RivalsOf(link), seed));
}
