/*
 * Builds a template on the first request, below one shared inactive object in a scene of its own,
 * and returns that same instance afterwards.
 */
using Halyard.Engine.Scenes;

namespace Halyard.Engine.Objects;

/// <summary>Caches one inert instance of each template that somebody wanted to read.</summary>
internal sealed class Originals
{
    private readonly Dictionary<Template, SceneObject> known = [];
    private SceneObject? shelf;

    public SceneObject Of(Template template, World world)
    {
        if (known.TryGetValue(template, out var original)) return original;
        if (shelf == null)
        {
            shelf = new Scene(world, "(originals)").AddObject("Originals");
            // Switched off before anything hangs below it, since children take their activity in
            // the tree from the parent.
            shelf.IsActive = false;
        }
        original = shelf.AddChild(template.Name);
        original.IsActive = template.IsActive;
        template.BuildOn(original);
        known.Add(template, original);
        return original;
    }
}
