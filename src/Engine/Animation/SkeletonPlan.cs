using System.Numerics;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Animation;

/// <summary>Maps the bones of a rig to the nodes of one model. Computed once and shared by all who wear that model.</summary>
internal sealed class SkeletonPlan
{
    public SkeletonPlan(Model model, Rig rig, Log log)
    {
        Model = model;
        Rig = rig;
        int count = model.Nodes.Length;
        Parents = [.. model.Nodes.Select(node => node.Parent)];
        Scales = new Vector3[count];
        RestShifts = new Vector3[count];
        Ends = new int[count];
        for (int i = 0; i < count; i++)
        {
            var node = model.Nodes[i];
            var above = node.Parent < 0 ? Vector3.One : Scales[node.Parent];
            Scales[i] = above * node.Scale;
            RestShifts[i] = node.Position * above;
            Ends[i] = i + 1;
            for (int parent = node.Parent; parent >= 0; parent = Parents[parent]) Ends[parent] = i + 1;
        }
        NodeOfBone = [.. rig.Names.Select(bone => model.FindNode(bone))];
        Human = [.. Enumerable.Range(0, HumanBones.Count).Select(bone => model.FindNode(((HumanBone)bone).NodeName()))];
        Grips = [model.FindNode("Grip.L"), model.FindNode("Grip.R")];
        Size = Human[0] >= 0 && Parents[Human[0]] >= 0 ? Scales[Parents[Human[0]]].Y : 1;
        AnkleHeight = Human[(int)HumanBone.LeftFoot] >= 0 ? model.RestPose()[Human[(int)HumanBone.LeftFoot]].Translation.Y : 0;
        string[] missing = [.. rig.Names.Where((_, bone) => NodeOfBone[bone] < 0)];
        if (missing.Length > 0) log.Error($"The model \"{model.Name}\" lacks bones that its clips move, so they stay at rest: {string.Join(", ", missing)}.");
    }

    public Model Model { get; }
    public Rig Rig { get; }
    public int[] Parents { get; }

    /// <summary>Scales of the nodes in model space.</summary>
    public Vector3[] Scales { get; }

    /// <summary>Rest positions relative to the parents, in metres of model space.</summary>
    public Vector3[] RestShifts { get; }

    /// <summary>For each node the index after its last descendant.</summary>
    public int[] Ends { get; }

    public int[] NodeOfBone { get; }

    /// <summary>Node indices by <see cref="HumanBone"/>, -1 for those that the model lacks.</summary>
    public int[] Human { get; }

    /// <summary>Node indices of the left and the right hand's grip.</summary>
    public int[] Grips { get; }

    public float AnkleHeight { get; }

    /// <summary>Scale of the person, 1 being the size for which clips are made.</summary>
    public float Size { get; }
}
