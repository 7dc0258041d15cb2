using Jitter2.Collision;

namespace Halyard.Engine.Physics;

/// <summary>
/// Finds the shapes that a ray or a moving box may meet in the solver's tree, roughly the nearest first. PERF: the solver's own walk divides
/// six times for each box and asks every shape what it can do, and a crowd in a fight casts a thousand rays in a step.
/// </summary>
internal sealed class TreeWalk(DynamicTree tree)
{
    // Halves of the tree that wait to be looked at, and where the way enters each.
    private int[] waiting = new int[64];
    private float[] entries = new float[64];
    private int count;
    private BoxPath path;

    /// <summary>How far to look, in lengths of the way. Whoever has met something shortens it.</summary>
    public float Reach { get; set; }

    public void Begin(in BoxPath path, float reach)
    {
        this.path = path;
        Reach = reach;
        count = 0;
        if (tree.Root >= 0) Wait(tree.Root, 0);
    }

    public bool TryNext(out IDynamicTreeProxy shape)
    {
        var nodes = tree.Nodes;
        while (count > 0)
        {
            count--;
            // Something nearer has been met since this half began to wait.
            if (entries[count] > Reach) continue;
            int at = waiting[count];
            while (at >= 0)
            {
                ref readonly var node = ref nodes[at];
                if (node.Proxy is { } found)
                {
                    shape = found;
                    return true;
                }
                var (near, far) = (node.Left, node.Right);
                float enter = Enter(nodes[near]), later = Enter(nodes[far]);
                if (later < enter) (near, far, enter, later) = (far, near, later, enter);
                if (later <= Reach) Wait(far, later);
                at = enter <= Reach ? near : -1;
            }
        }
        shape = null!;
        return false;
    }

    private float Enter(in DynamicTree.Node node) => path.Enter(node.ExpandedBox.VectorMin, node.ExpandedBox.VectorMax);

    private void Wait(int node, float entry)
    {
        if (count == waiting.Length)
        {
            Array.Resize(ref waiting, count * 2);
            Array.Resize(ref entries, count * 2);
        }
        waiting[count] = node;
        entries[count++] = entry;
    }
}
