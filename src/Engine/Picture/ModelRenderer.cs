using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Shows a model at its object's place.</summary>
public sealed class ModelRenderer : Renderer
{
    private Material?[] replaced = [];
    private Model? model;

    public Model? Model
    {
        get => model;
        set
        {
            if (model == value) return;
            model = value;
            Changed();
        }
    }

    /// <summary>
    /// The model was made at run time, never changes, and is shown by no renderer that outlives this one. Its vertices then leave main
    /// memory after their upload, and the graphics card when the renderer is destroyed.
    /// </summary>
    public bool OwnsModel { get; init; }

    /// <summary>Which of the model's outfits is worn. Any number will do: after the last one they begin again.</summary>
    public int Outfit { get; set; }

    /// <summary>The box around the resting model, in the world.</summary>
    public Box Bounds => Model?.Bounds.Through(Transform.Matrix) ?? new(Transform.Position, Transform.Position);

    /// <summary>Where each node of the model is, in the model's own space. Empty: everything rests as it was built.</summary>
    public Matrix4x4[] Pose { get; set; } = [];

    /// <summary>How much of each face shape is shown, in the order of the model's own list.</summary>
    public float[] Shapes { get; set; } = [];

    /// <summary>One bit for each of a mesh's <see cref="Mesh.Cells"/> that is not drawn.</summary>
    public ulong HiddenCells { get; set; }

    /// <summary>False leaves it out of the reflection probes, where something simpler stands for it.</summary>
    public bool IsMirrored { get; set; } = true;

    /// <summary>Takes the place of <see cref="HiddenCells"/> in the reflection probes.</summary>
    public ulong HiddenCellsInMirrors { get; set; }

    public bool HasReplacements => replaced.Length > 0;

    /// <summary>Does nothing where the model has no such shape.</summary>
    public void SetShape(string name, float share)
    {
        var known = Model?.Shapes ?? [];
        if (Shapes.Length < known.Length) Shapes = [.. Shapes, .. new float[known.Length - Shapes.Length]];
        for (int i = 0; i < known.Length; i++)
            if (known[i].Name == name) Shapes[i] = share;
    }

    public Material MaterialAt(int index) => (index < replaced.Length ? replaced[index] : null) ?? Model!.Materials[index];

    /// <summary>Shows another material in one slot of this renderer alone; none brings the model's own back.</summary>
    public void Replace(int index, Material? material)
    {
        if (index >= replaced.Length) Array.Resize(ref replaced, index + 1);
        replaced[index] = material;
        Changed();
    }

    protected override void OnCreate()
    {
        if (!OwnsModel || model == null) return;
        foreach (var mesh in model.Meshes) mesh.IsUploadedOnce = true;
    }

    protected override void OnDestroy()
    {
        if (!OwnsModel || model == null) return;
        foreach (var mesh in model.Meshes) mesh.IsDiscarded = true;
    }
}
