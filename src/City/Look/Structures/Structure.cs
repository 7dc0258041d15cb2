using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Structures;

/// <summary>A finished structure: its model at several levels of detail, its collider, and the lights and moving parts on it.</summary>
internal sealed record Structure(string Name, Model? Model, SolidMesh? Solid, IReadOnlyList<Action<SceneObject>> Fittings, IReadOnlyList<Glow> Glows)
{
    /// <summary>Whether it becomes see-through before the camera. Its layer must let the camera pass.</summary>
    public bool GivesWay { get; init; }

    public SceneObject AddTo(SceneObject parent, int? layer = null)
    {
        var body = parent.AddChild(Name);
        body.Layer = layer ?? parent.Layer;
        if (Model != null) body.Add(new ModelRenderer { Model = Model, OwnsModel = true, GivesWay = GivesWay });
        if (Solid != null) body.Add(new MeshCollider { Mesh = Solid });
        foreach (var fit in Fittings) fit(body);
        return body;
    }
}
