using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Animation;

/// <summary>
/// Scene objects for the named nodes of a model that has no clips. Rotate the object of a door, a wheel or a turret and the model follows; attach
/// things to those of seats and muzzles.
/// </summary>
public sealed class ModelParts : Component
{
    /// <summary>Parts by node index; only those that were asked for.</summary>
    private Part?[] parts = [];
    private ModelRenderer? renderer;
    private Model? model;

    /// <summary>The part with that name. A missing one is an error.</summary>
    public SceneObject Get(string name)
    {
        FindModel();
        int node = model!.FindNode(name);
        if (node >= 0) return GetNode(node);
        World.Log.Error($"The model \"{model.Name}\" has no part \"{name}\", which {this} needs.");
        return renderer!.Object;
    }

    public bool Has(string name)
    {
        FindModel();
        return model!.FindNode(name) >= 0;
    }

    protected override void OnLateFrame()
    {
        bool isMoved = false;
        foreach (var part in parts) isMoved |= part != null && part.HasMoved();
        if (!isMoved) return;
        var pose = renderer!.Pose;
        for (int i = 0; i < pose.Length; i++)
        {
            var node = model!.Nodes[i];
            var place = parts[i]?.Place(node.Scale) ?? Rotations.Compose(node.Position, node.Rotation, node.Scale);
            pose[i] = node.Parent < 0 ? place : place * pose[node.Parent];
        }
    }

    private void FindModel()
    {
        if (renderer != null) return;
        renderer = Object.FindBelow<ModelRenderer>(withInactive: true) ?? throw new InvalidOperationException($"{this} has no model at or below it.");
        model = renderer.Model ?? throw new InvalidOperationException($"{this} shows no model yet.");
        renderer.Pose = [.. model.RestPose()];
        parts = new Part?[model.Nodes.Length];
    }

    /// <summary>The object of a node, as a child of the nearest parent node that has one.</summary>
    private SceneObject GetNode(int index)
    {
        if (parts[index] is { } known) return known.Object;
        var node = model!.Nodes[index];
        var above = node.Parent < 0 ? renderer!.Object : GetNode(node.Parent);
        var part = above.AddChild(node.Name);
        part.Transform.LocalPosition = node.Position;
        part.Transform.LocalRotation = node.Rotation;
        part.Transform.LocalScale = node.Scale;
        parts[index] = new(part);
        return part;
    }

    private sealed class Part(SceneObject thing)
    {
        private Vector3 position = thing.Transform.LocalPosition;
        private Quaternion rotation = thing.Transform.LocalRotation;

        public SceneObject Object => thing;

        public bool HasMoved()
        {
            var transform = thing.Transform;
            if (transform.LocalPosition == position && transform.LocalRotation == rotation) return false;
            (position, rotation) = (transform.LocalPosition, transform.LocalRotation);
            return true;
        }

        public Matrix4x4 Place(Vector3 scale) => Rotations.Compose(position, rotation, scale);
    }
}
