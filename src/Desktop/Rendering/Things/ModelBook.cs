/*
 * Finds or builds the render data of models and hands out the same Shape for the same mesh and
 * materials. A renderer without replacements shares the entry of its model; one with replacements
 * gets a variant for its set of materials. Both are built by Make, which asks the private Find for
 * a shape per mesh level, so variants can share shapes too. The tables hold their keys weakly, so
 * an entry alone does not keep a model or mesh alive.
 */
using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Caches the render data of models, so that instances of one model are drawn together.</summary>
internal sealed class ModelBook(MeshStore meshes, ImageStore images, StandIns standIns)
{
    private readonly ConditionalWeakTable<Model, ShownModel> models = [];
    private readonly ConditionalWeakTable<Model, List<(Material[] Materials, ShownModel Shown)>> variants = [];
    private readonly ConditionalWeakTable<Mesh, List<Shape>> shapes = [];

    /// <summary>
    /// Evaluated lazily: adding a shape to the list being walked makes the enumeration throw.
    /// </summary>
    public IEnumerable<Shape> Shapes => shapes.SelectMany(static known => known.Value);

    public ShownModel Find(Model model)
    {
        if (models.TryGetValue(model, out var known)) return known;
        known = Make(model, model.Materials);
        models.Add(model, known);
        return known;
    }

    /// <summary>The render data of a model, with the materials that a renderer overrides.</summary>
    public ShownModel Find(ModelRenderer renderer)
    {
        // The renderer must have a model here.
        var model = renderer.Model!;
        if (!renderer.HasReplacements) return Find(model);
        // A beacon that flashes changes between the same few again and again.
        var known = variants.GetValue(model, static _ => []);
        foreach (var variant in known)
            if (Wears(renderer, variant.Materials)) return variant.Shown;
        // The array is kept as the key of the variant and by its new shapes, so it must not be
        // changed afterwards.
        var materials = new Material[model.Materials.Length];
        for (int i = 0; i < materials.Length; i++) materials[i] = renderer.MaterialAt(i);
        var made = Make(model, materials);
        known.Add((materials, made));
        return made;
    }

    private static bool Wears(ModelRenderer renderer, Material[] materials)
    {
        for (int i = 0; i < materials.Length; i++)
            if (renderer.MaterialAt(i) != materials[i]) return false;
        return true;
    }

    private ShownModel Make(Model model, Material[] materials)
    {
        foreach (var material in materials) images.Expect(material);
        var drawn = model.DrawnParts;
        var parts = new ShownPart[drawn.Length];
        var rest = model.RestPose();
        for (int i = 0; i < parts.Length; i++)
        {
            var part = drawn[i];
            var levels = new Shape[part.Levels.Length];
            for (int k = 0; k < levels.Length; k++) levels[k] = Find(part.Levels[k], materials);
            // The first level decides for all levels of the part.
            bool isSkinned = part.Levels[0].IsSkinned && (model.Skin != null || model.Joined != null);
            // The third argument is also true for a rigid part if its model has a single node
            // resting at identity; with two nodes it is false.
            parts[i] = new(part.Node, isSkinned, isSkinned || model.Nodes.Length == 1 && rest[part.Node].IsIdentity, levels);
        }
        return new(model, rest, parts);
    }

    private Shape Find(Mesh mesh, Material[] materials)
    {
        var known = shapes.GetValue(mesh, static _ => []);
        // The whole list is compared in order, so a difference in a slot that this mesh does not
        // use still makes another shape.
        foreach (var shape in known)
            if (shape.Materials.AsSpan().SequenceEqual(materials)) return shape;
        var made = new Shape(meshes.Find(mesh), materials, images);
        known.Add(made);
        if (mesh is { IsUploadedOnce: true, IsStored: false }) meshes.Expect(made.Stored);
        standIns.Note(made);
        return made;
    }
}
