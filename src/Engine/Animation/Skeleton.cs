using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Animation;

/// <summary>
/// The skeletal pose of one body. Local rotations are relative to the parents; positions and rotations are in model space, where the body stands at
/// the origin and looks along z.
/// </summary>
public sealed class Skeleton
{
    private readonly Vector3[] shifts;
    private readonly Quaternion[] localTurns;
    private readonly Vector3[] places;
    private readonly Quaternion[] turns;

    internal Skeleton(SkeletonPlan plan)
    {
        Plan = plan;
        shifts = [.. plan.RestShifts];
        localTurns = [.. plan.Model.Nodes.Select(node => node.Rotation)];
        places = new Vector3[shifts.Length];
        turns = new Quaternion[shifts.Length];
        Refresh(0, shifts.Length);
    }

    internal SkeletonPlan Plan { get; }

    public int Count => places.Length;

    /// <summary>Scale of the person, 1 being the size for which clips are made.</summary>
    public float Size => Plan.Size;

    /// <summary>Positions of all nodes in model space.</summary>
    public ReadOnlySpan<Vector3> Places => places;

    public ReadOnlySpan<Quaternion> Turns => turns;

    public ReadOnlySpan<Quaternion> LocalTurns => localTurns;

    /// <summary>Node index of a bone, or -1.</summary>
    public int Find(HumanBone bone) => (int)bone < Plan.Human.Length ? Plan.Human[(int)bone] : -1;

    public int Find(string node) => Plan.Model.FindNode(node);

    public int ParentOf(int node) => Plan.Parents[node];

    /// <summary>The grip of a hand relative to its joint; 0 is the left hand.</summary>
    internal (Vector3 Place, Quaternion Turn) GripOf(int side)
    {
        int grip = Plan.Grips[side];
        return grip < 0 ? (Vector3.Zero, Quaternion.Identity) : (Plan.RestShifts[grip], localTurns[grip]);
    }

    /// <summary>The sole of a foot relative to its ankle, while the person stands.</summary>
    internal (Vector3 Place, Quaternion Turn) Sole => (new(0, -Plan.AnkleHeight, 0), Quaternion.Identity);

    /// <summary>Sets a node's rotation in model space; its children follow.</summary>
    public void SetTurn(int node, Quaternion turn)
    {
        int parent = Plan.Parents[node];
        localTurns[node] = Quaternion.Normalize(parent < 0 ? turn : Quaternion.Conjugate(turns[parent]) * turn);
        Refresh(node, Plan.Ends[node]);
    }

    /// <summary>Sets the rotations of a limb's three bones at once.</summary>
    internal void SetTurns(int upper, Quaternion upperTurn, int lower, Quaternion lowerTurn, int end, Quaternion endTurn)
    {
        localTurns[upper] = Quaternion.Normalize(Quaternion.Conjugate(turns[Plan.Parents[upper]]) * upperTurn);
        localTurns[lower] = Quaternion.Normalize(Quaternion.Conjugate(upperTurn) * lowerTurn);
        localTurns[end] = Quaternion.Normalize(Quaternion.Conjugate(lowerTurn) * endTurn);
        Refresh(upper, Plan.Ends[upper]);
    }

    public void SetLocalTurn(int node, Quaternion turn)
    {
        localTurns[node] = turn;
        Refresh(node, Plan.Ends[node]);
    }

    /// <summary>Sets a node's position in model space; its children follow.</summary>
    public void SetPlace(int node, Vector3 place)
    {
        int parent = Plan.Parents[node];
        shifts[node] = parent < 0 ? place : Vector3.Transform(place - places[parent], Quaternion.Conjugate(turns[parent]));
        Refresh(node, Plan.Ends[node]);
    }

    internal void Take(Pose pose)
    {
        var nodes = Plan.NodeOfBone;
        for (int i = 0; i < nodes.Length; i++)
            if (nodes[i] >= 0) localTurns[nodes[i]] = pose.Turns[i];
        int[] movers = Plan.Rig.Movers;
        for (int i = 0; i < movers.Length; i++)
        {
            int node = nodes[movers[i]];
            if (node >= 0) shifts[node] = Plan.RestShifts[node] + pose.Shifts[i] * Plan.Size;
        }
        Refresh(0, places.Length);
    }

    /// <summary>Writes the skeleton back into a pose, with all changes since <see cref="Take"/>.</summary>
    internal void WriteTo(Pose pose)
    {
        var nodes = Plan.NodeOfBone;
        for (int i = 0; i < nodes.Length; i++) pose.Turns[i] = nodes[i] < 0 ? Quaternion.Identity : localTurns[nodes[i]];
        int[] movers = Plan.Rig.Movers;
        for (int i = 0; i < movers.Length; i++)
        {
            int node = nodes[movers[i]];
            pose.Shifts[i] = node < 0 ? default : (shifts[node] - Plan.RestShifts[node]) / Plan.Size;
        }
    }

    internal void WriteTo(Matrix4x4[] matrices)
    {
        for (int i = 0; i < places.Length; i++) matrices[i] = Rotations.Compose(places[i], turns[i], Plan.Scales[i]);
    }

    private void Refresh(int first, int end)
    {
        int[] parents = Plan.Parents;
        for (int i = first; i < end; i++)
        {
            int parent = parents[i];
            if (parent < 0)
            {
                places[i] = shifts[i];
                turns[i] = localTurns[i];
                continue;
            }
            places[i] = places[parent] + Vector3.Transform(shifts[i], turns[parent]);
            turns[i] = turns[parent] * localTurns[i];
        }
    }
}
