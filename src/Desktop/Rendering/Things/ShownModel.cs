using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>A model made ready for drawing: its shapes, where they rest, and the ball around them.</summary>
internal sealed class ShownModel
{
    /// <summary>Moving limbs and open doors reach out of the resting model's box.</summary>
    private const float RoomToMove = 1.35f;

    public ShownModel(Model model, Matrix4x4[] rest, ShownPart[] parts)
    {
        (Model, Parts, Rest) = (model, parts, rest);
        Centre = model.Bounds.Centre;
        Radius = model.Bounds.Size.Length() / 2 * (model.Nodes.Length > 1 ? RoomToMove : 1);
        foreach (var part in parts)
            foreach (var level in part.Levels) ShapeCount = Math.Max(ShapeCount, level.Stored.Mesh.Shapes.Length);
    }

    public Model Model { get; }
    public ShownPart[] Parts { get; }
    public Matrix4x4[] Rest { get; }
    public Vector3 Centre { get; }
    public float Radius { get; }

    /// <summary>Joints that pull at its skin.</summary>
    public int Joints => Model.Skin?.Joints.Length ?? 0;

    /// <summary>Face shapes of the mesh that has most.</summary>
    public int ShapeCount { get; }
}
