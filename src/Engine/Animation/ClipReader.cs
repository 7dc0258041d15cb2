/*
 * Turns glTF files into one shared rig and one table of evenly spaced poses per clip. Read lists
 * each file's nodes, takes the rig from the first file that gets that far, and checks the others
 * against it before it samples their animations. ReadFrames resamples the curves, then takes out
 * the root motion, then aligns the signs, and that order matters. Problems are gathered as faults
 * and returned with whatever could be read, so that one bad file doesn't cost the others their
 * clips.
 */
using System.Numerics;
using Halyard.Engine.Models;
using SharpGLTF.Schema2;

namespace Halyard.Engine.Animation;

/// <summary>
/// Reads the poses of clips and extracts their root motion. The figure's average movement is taken out, since it moves the body in the game; what
/// remains is how the figure runs ahead of its body or falls behind.
/// </summary>
internal static class ClipReader
{
    /// <param name="files">The first one gives the bones, which all others must have, too.</param>
    public static ClipMovement Read(IReadOnlyList<(string Path, List<Clip> Clips)> files)
    {
        Rig? rig = null;
        var (frames, faults) = (new Dictionary<string, ClipFrames>(), new List<(string, Exception?)>());
        foreach (var (path, clips) in files)
        {
            try
            {
                var file = GltfFile.Read(path);
                var bones = new List<Node>();
                foreach (var node in file.LogicalNodes)
                    if (node.VisualParent == null) Collect(node, bones);
                rig ??= MakeRig(file, bones);
                // Poses are stored by bone index, so the order of the names must match, too. The
                // exception ends up in the catch below and rejects this file only.
                if (!bones.Select(bone => bone.Name).SequenceEqual(rig.Names)) throw new InvalidDataException("It has other bones than the first file.");
                foreach (var clip in clips)
                {
                    var animation = file.LogicalAnimations.FirstOrDefault(known => known.Name == clip.Name);
                    // When two files have a clip of the same name, the earlier one keeps its
                    // poses.
                    if (animation == null) faults.Add(($"{path}: has no movement for the clip \"{clip.Name}\".", null));
                    else frames.TryAdd(clip.Name, ReadFrames(animation, clip, bones, rig));
                }
            }
            catch (Exception error)
            {
                // Clips of this file that were read before the error stay in the result.
                faults.Add(($"{path}: the clips can't be read.", error));
            }
        }
        return new(rig ?? new([], [], [], []), frames, faults);
    }

    /// <summary>
    /// Depth first, so a parent gets a lower index than its children.
    /// </summary>
    private static void Collect(Node node, List<Node> into)
    {
        // A node above the skeleton holds the size of a person; clips never touch it.
        if (node.Name != "Rig") into.Add(node);
        foreach (var child in node.VisualChildren) Collect(child, into);
    }

    private static Rig MakeRig(ModelRoot file, List<Node> bones)
    {
        var moved = file.LogicalAnimations
            .SelectMany(animation => animation.Channels)
            .Where(channel => channel.TargetNodePath == PropertyPath.translation)
            .Select(channel => bones.IndexOf(channel.TargetNode))
            .Where(bone => bone >= 0);
        // The parent index is -1 for a bone without a parent in the list, which includes the
        // children of the skipped node.
        return new(
            [.. bones.Select(bone => bone.Name)],
            [.. bones.Select(bone => bones.IndexOf(bone.VisualParent))],
            [.. bones.Select(bone => GltfSpace.Convert(bone.LocalTransform.Translation))],
            [.. moved.Distinct().Order()]);
    }

    private static ClipFrames ReadFrames(SharpGLTF.Schema2.Animation animation, Clip clip, List<Node> bones, Rig rig)
    {
        var turnCurves = new (float Time, Quaternion Turn)[rig.Count][];
        var shiftCurves = new (float Time, Vector3 Place)[rig.Movers.Length][];
        // At least two, because times are divided by count - 1 and poses are blended between a
        // frame and the next. Otherwise the curve with the most keys decides: 31 keys in a clip of
        // one second give a frame every 1/30 second.
        int count = 2;
        foreach (var channel in animation.Channels)
        {
            int bone = bones.IndexOf(channel.TargetNode);
            if (bone < 0) continue;
            if (channel.TargetNodePath == PropertyPath.rotation)
            {
                turnCurves[bone] = [.. channel.GetRotationSampler().GetLinearKeys()];
                count = Math.Max(count, turnCurves[bone].Length);
            }
            else if (channel.TargetNodePath == PropertyPath.translation)
            {
                int mover = Array.IndexOf(rig.Movers, bone);
                shiftCurves[mover] = [.. channel.GetTranslationSampler().GetLinearKeys()];
                count = Math.Max(count, shiftCurves[mover].Length);
            }
        }

        var turns = LastingArray.NewForGood<Quaternion>(count * rig.Count);
        var shifts = new Vector3[count * rig.Movers.Length];
        // One cursor per curve. The times only rise, so each curve is walked through once.
        int[] nextTurns = new int[turnCurves.Length], nextShifts = new int[shiftCurves.Length];
        for (int i = 0; i < count; i++)
        {
            float time = clip.Seconds * i / (count - 1);
            for (int bone = 0; bone < rig.Count; bone++)
                turns[i * rig.Count + bone]
                    = turnCurves[bone] is { } curve ? GltfSpace.Convert(At(curve, ref nextTurns[bone], time, Quaternion.Slerp)) : Quaternion.Identity;
            // Shifts are offsets from the rest position, so a bone that this clip doesn't move
            // keeps its zeros and stays at rest.
            for (int mover = 0; mover < rig.Movers.Length; mover++)
                if (shiftCurves[mover] is { } curve)
                    shifts[i * rig.Movers.Length + mover]
                        = GltfSpace.Convert(At(curve, ref nextShifts[mover], time, Vector3.Lerp)) - rig.Rest[rig.Movers[mover]];
        }
        TakeOutWay(clip, rig, count, turns, shifts);
        KeepSigns(rig, count, turns);
        return new(rig, count, turns, shifts);
    }

    /// <summary>The value at a time.</summary>
    /// <param name="keys">In the order of their times.</param>
    /// <param name="next">The first key that is not over, and never moves back.</param>
    /// <param name="time">Later than at the last call.</param>
    /// <param name="mix">Interpolates between two keys.</param>
    private static T At<T>((float Time, T Value)[] keys, ref int next, float time, Func<T, T, float, T> mix)
    {
        while (next < keys.Length && keys[next].Time < time - 1e-4f) next++;
        // Past the last key its value holds; before the first key, the first one's does. Between
        // keys at 0.5 and 1, a time of 0.75 mixes them half and half.
        if (next == keys.Length) return keys[^1].Value;
        if (next == 0 || keys[next].Time <= time + 1e-4f) return keys[next].Value;
        var (before, after) = (keys[next - 1], keys[next]);
        return mix(before.Value, after.Value, (time - before.Time) / (after.Time - before.Time));
    }

    private static void TakeOutWay(Clip clip, Rig rig, int count, Quaternion[] turns, Vector3[] shifts)
    {
        int root = rig.Find("Root"), mover = Array.IndexOf(rig.Movers, root);
        if (root < 0 || mover < 0) return;
        for (int i = 0; i < count; i++)
        {
            float share = (float)i / (count - 1);
            // The way covered so far at an even pace: at 3 metres a second ahead, halfway through
            // two seconds, it is 3 metres. A root that is 3.2 metres ahead by then keeps 0.2.
            var way = new Vector3(clip.Speed.X, clip.Climb, clip.Speed.Y) * (clip.Seconds * share);
            var back = Quaternion.Conjugate(Maths.Rotations.Yaw(clip.Turn * share));
            ref var shift = ref shifts[i * rig.Movers.Length + mover];
            // The way is measured in the directions of the clip's start, so it is subtracted
            // before the rotation so far is undone.
            shift = Vector3.Transform(shift - way, back);
            ref var turn = ref turns[i * rig.Count + root];
            turn = back * turn;
        }
    }

    /// <summary>Gives neighbouring quaternions the same sign, without which they could not be interpolated.</summary>
    private static void KeepSigns(Rig rig, int count, Quaternion[] turns)
    {
        // Starts at the second frame and compares with a neighbour that is already corrected, so a
        // flip carries on through all later frames. It needs the final rotations, since taking out
        // the turn changes them.
        for (int i = rig.Count; i < count * rig.Count; i++)
            if (Quaternion.Dot(turns[i], turns[i - rig.Count]) < 0) turns[i] = -turns[i];
    }
}
