using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Models;

/// <summary>A mesh with its levels of detail, the finest first.</summary>
public sealed record ModelPart(string Name, int Node, Mesh[] Levels);

/// <summary>A named node of a model: a door's hinge, a wheel, a muzzle, a bone.</summary>
public sealed record ModelNode(string Name, int Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale);

/// <summary>The skin of a model's meshes: the joints' node indices and their inverse bind matrices.</summary>
public sealed record Skin(int[] Joints, Matrix4x4[] ToJoint);

/// <summary>A glTF model with its levels of detail, shared by all that show it in one world. Only its materials ever change.</summary>
public sealed class Model
{
    private Matrix4x4[]? restPose;

    /// <summary>The model that this one is a copy of: it lives as long as any copy.</summary>
    private Model? original;

    public required string Name { get; init; }

    /// <summary>Nodes of the model; parents come before their children.</summary>
    public required ModelNode[] Nodes { get; init; }

    public required ModelPart[] Parts { get; init; }
    public required Material[] Materials { get; init; }
    public Skin? Skin { get; init; }
    public required Box Bounds { get; init; }

    /// <summary>
    /// The merged mesh that is drawn instead of <see cref="Parts"/> where a model has many rigid ones. Only it has vertices then; the parts keep their
    /// bounds.
    /// </summary>
    public JoinedParts? Joined { get; init; }

    /// <summary>What a renderer draws.</summary>
    public ModelPart[] DrawnParts => Joined is { } joined ? [joined.Part] : Parts;

    /// <summary>Colour variants of a skinned model; the first is the one in which it was made.</summary>
    public Outfit[] Outfits { get; init; } = [Outfit.AsModelled];

    /// <summary>How the parts of a robot get there from the vehicle; empty for all other models.</summary>
    public PartWay[] Ways { get; init; } = [];

    public int FindNode(string name)
    {
        // PERF: a loop, since hands ask for their grips in every frame and a lambda would allocate.
        for (int i = 0; i < Nodes.Length; i++)
            if (Nodes[i].Name == name) return i;
        return -1;
    }

    /// <summary>Morph targets of the first mesh that has any, for faces.</summary>
    public MeshShape[] Shapes => Array.Find(Parts, part => part.Levels[0].Shapes.Length > 0)?.Levels[0].Shapes ?? [];

    /// <summary>Packs the vertices of a new model that will only be drawn. Any thread may call it.</summary>
    public void Pack()
    {
        foreach (var mesh in Meshes) mesh.Pack();
    }

    /// <summary>A copy of a model in a <see cref="ModelStock"/>, for one world that shows it with its own materials.</summary>
    public Model CopyFor(Converter<Material, Material> materialOf) => new()
    {
        Name = Name,
        Nodes = Nodes,
        Parts = Array.ConvertAll(Parts, static part => part with { Levels = Array.ConvertAll(part.Levels, static mesh => mesh.Share()) }),
        Materials = Array.ConvertAll(Materials, materialOf),
        Bounds = Bounds,
    };

    /// <summary>Finds out what is foliage, as long as the arrays are in memory: whoever first shows the model asks for it, in the middle of a frame.</summary>
    internal void FindFoliage()
    {
        if (Array.Find(Materials, static material => material.RoughnessImage is { Width: > 0 })?.RoughnessImage is not { } map) return;
        foreach (var mesh in Meshes)
            if (mesh.Parts.Length > 0) mesh.HasFoliage(0, map);
    }

    /// <summary>Moves the arrays of a packed model into a file, until it is shown.</summary>
    internal void Store(MeshFile file)
    {
        foreach (var mesh in Meshes) mesh.Store(file);
    }

    public override string ToString() => Name;

    /// <summary>Model-space matrices of all nodes in the rest pose. All who show the model share them, so nobody may change them.</summary>
    public Matrix4x4[] RestPose() => restPose ??= RestPose(Nodes);

    /// <summary>The drawn meshes in all levels of detail, but for the shared <see cref="Mesh.Nothing"/>.</summary>
    internal IEnumerable<Mesh> Meshes => DrawnParts.SelectMany(part => part.Levels).Where(mesh => mesh != Mesh.Nothing);

    /// <summary>
    /// A copy in which the other model's parts replace those of the same name, and its colour variants these ones if it has any. Both need the same
    /// bones.
    /// </summary>
    internal Model With(Model other) => new()
    {
        Name = $"{Name}+{other.Name}",
        Nodes = Nodes,
        Parts = [.. Parts.Select(own => own with { Levels = (Array.Find(other.Parts, part => part.Name == own.Name) ?? own).Levels })],
        Materials = Materials,
        Skin = Skin,
        Bounds = Bounds.With(other.Bounds),
        Outfits = other.Outfits.Length > 1 ? other.Outfits : Outfits,
    };

    /// <summary>A copy that shares all but the materials, which a world may change.</summary>
    internal Model Copy() => new()
    {
        Name = Name,
        Nodes = Nodes,
        Parts = Parts,
        Materials = Array.ConvertAll(Materials, static material => material.Copy()),
        Skin = Skin,
        Bounds = Bounds,
        Joined = Joined,
        Outfits = Outfits,
        Ways = Ways,
        restPose = RestPose(),
        original = original ?? this,
    };

    internal static Matrix4x4[] RestPose(ModelNode[] nodes)
    {
        var pose = new Matrix4x4[nodes.Length];
        for (int i = 0; i < nodes.Length; i++)
        {
            var node = nodes[i];
            var place = Rotations.Compose(node.Position, node.Rotation, node.Scale);
            pose[i] = node.Parent < 0 ? place : place * pose[node.Parent];
        }
        return pose;
    }
}
