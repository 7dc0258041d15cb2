using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Draws a model at its object's transform.</summary>
public sealed class ModelRenderer : Renderer
{
    private Material?[] replaced = [];

    public Model? Model
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    }

    /// <summary>
    /// Whether the model was made at run time, never changes, and is shown by no renderer that outlives this one. Its vertices then leave main memory
    /// after their upload, and the graphics card when the renderer is destroyed.
    /// </summary>
    public bool OwnsModel { get; init; }

    /// <summary>Index of the model's colour variant, taken modulo their number.</summary>
    public int Outfit { get; set; }

    /// <summary>Model-space matrix of each node. Empty for the rest pose.</summary>
    public Matrix4x4[] Pose { get; set; } = [];

    /// <summary>Weight of each morph target, in the model's order.</summary>
    public float[] Shapes { get; set; } = [];

    /// <summary>Bit mask of the mesh's <see cref="Mesh.Cells"/> that are not drawn.</summary>
    public ulong HiddenCells { get; set; }

    /// <summary>
    /// Whether the model becomes see-through where it would hide the camera's subject, as all <see cref="CopiesRenderer"/>s do. For vehicles
    /// and other things that the camera does not avoid.
    /// </summary>
    public bool GivesWay { get; init; }

    /// <summary>Whether it is cloth that hangs over the street, such as awnings, and gives way to a camera further off than what stands there.</summary>
    public bool IsCloth { get; init; }

    /// <summary>Whether it is a floor, which stays whole also before a camera that stands in a house.</summary>
    public bool IsGround { get; init; }

    /// <summary>
    /// Whether it fades as a whole instead, and also right beside the camera, by where its root object stands. For people and all that they wear and
    /// carry, who would look cut off.
    /// </summary>
    public bool FadesWithRoot { get; init; }

    /// <summary>Whether it stays faintly where it would fade away. For giants and bosses, of whom one must know at all times where they are.</summary>
    public bool StaysFaintly { get; init; }

    /// <summary>
    /// Whether the model vanishes while the camera is in its bounding box, and fades as a whole where it gives way. For vehicles and props, which fill
    /// theirs.
    /// </summary>
    public bool IsHull { get; init; }

    /// <summary>The box that counts for a hull in place of its bounds, from which wings, a rotor or a gun reach far out.</summary>
    public Box? Hull { get; set; }

    /// <summary>
    /// The boxes that count in its place for what the camera must not be in or see him through, where much of that one is empty. Else a helicopter would
    /// vanish before whoever runs against its tail.
    /// </summary>
    public Box[] SolidParts { get; set; } = [];

    /// <summary>Whether the model is drawn in reflection probes. False where something simpler stands for it.</summary>
    public bool IsMirrored { get; set; } = true;

    /// <summary>Replaces <see cref="HiddenCells"/> in reflection probes.</summary>
    public ulong HiddenCellsInMirrors { get; set; }

    public bool HasReplacements => replaced.Length > 0;

    /// <summary>Sets a morph target by name. Does nothing where the model has none.</summary>
    public void SetShape(string name, float share)
    {
        var known = Model?.Shapes ?? [];
        if (Shapes.Length < known.Length) Shapes = [.. Shapes, .. new float[known.Length - Shapes.Length]];
        for (int i = 0; i < known.Length; i++)
            if (known[i].Name == name) Shapes[i] = share;
    }

    public Material MaterialAt(int index) => (index < replaced.Length ? replaced[index] : null) ?? Model!.Materials[index];

    /// <summary>Overrides a material in this renderer alone; null restores the model's own.</summary>
    public void Replace(int index, Material? material)
    {
        if (index >= replaced.Length) Array.Resize(ref replaced, index + 1);
        replaced[index] = material;
        Changed();
    }

    protected override void OnCreate()
    {
        if (!OwnsModel || Model == null) return;
        foreach (var mesh in Model.Meshes) mesh.IsUploadedOnce = true;
    }

    protected override void OnDestroy()
    {
        if (!OwnsModel || Model == null) return;
        foreach (var mesh in Model.Meshes) mesh.IsDiscarded = true;
    }
}
