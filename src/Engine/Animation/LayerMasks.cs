/*
 * Resolves the bone names of each layer to bone numbers once, so that blending needs no name
 * lookups. The constructor builds one list per layer, and Lay changes just the listed bones of the
 * target pose, in place. Each call blends over what earlier calls left there, so the order of
 * layers matters.
 */
using System.Numerics;
using Halyard.Engine.Logging;

namespace Halyard.Engine.Animation;

/// <summary>Bone masks of a machine's layers, for one rig.</summary>
internal sealed class LayerMasks
{
    private readonly Rig rig;
    private readonly AnimationMachine machine;
    private readonly int[][] bones;

    public LayerMasks(AnimationMachine machine, Rig rig, Log log)
    {
        this.rig = rig;
        this.machine = machine;
        bones = new int[machine.Layers.Length][];
        for (int i = 0; i < bones.Length; i++)
        {
            var layer = machine.Layers[i];
            foreach (string name in layer.Bones)
                if (rig.Find(name) < 0) log.Error($"{machine.File}({layer.Line}): the clips of {machine.Clips.Name} have no bone \"{name}\".");
            // Ascending, as the binary search in Lay requires. No names selects the whole rig;
            // only unknown names select nothing.
            bones[i] = [.. Enumerable.Range(0, rig.Count).Where(bone => layer.Bones.Length == 0 || IsBelow(bone, layer.Bones))];
        }
    }

    /// <summary>Blends a layer over the pose of those before it.</summary>
    public void Lay(int layer, Pose from, Pose onto, float weight)
    {
        bool isFirst = true;
        foreach (int bone in bones[layer])
        {
            var turn = from.Turns[bone];
            // Cancels the parents' turn below and applies the layer's own, so at full weight the
            // bone keeps its orientation from the layer's pose.
            if (isFirst && machine.Layers[layer].IsSteady) turn = Quaternion.Conjugate(TurnOfParent(bone, onto)) * TurnOfParent(bone, from) * turn;
            isFirst = false;
            var below = onto.Turns[bone];
            // Both signs mean the same rotation; the nearer one blends the short way.
            if (Quaternion.Dot(below, turn) < 0) turn = -turn;
            onto.Turns[bone] = weight >= 1 ? turn : Quaternion.Normalize(below * (1 - weight) + turn * weight);
        }
        // Shifts are numbered by mover, not by bone.
        for (int i = 0; i < rig.Movers.Length; i++)
            if (Array.BinarySearch(bones[layer], rig.Movers[i]) >= 0) onto.Shifts[i] = Vector3.Lerp(onto.Shifts[i], from.Shifts[i], weight);
    }

    private bool IsBelow(int bone, string[] tops)
    {
        for (; bone >= 0; bone = rig.Parents[bone])
            if (Array.IndexOf(tops, rig.Names[bone]) >= 0) return true;
        return false;
    }

    private Quaternion TurnOfParent(int bone, Pose pose)
    {
        var turn = Quaternion.Identity;
        for (int above = rig.Parents[bone]; above >= 0; above = rig.Parents[above]) turn = pose.Turns[above] * turn;
        return turn;
    }
}
