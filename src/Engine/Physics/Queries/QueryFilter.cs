using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>Which colliders a query tests. A layer mask converts to one without triggers.</summary>
/// <param name="Layers">Layers of the colliders' own objects.</param>
/// <param name="WithTriggers">Whether triggers count as well.</param>
/// <param name="Except">Leaves out everything on this object and below it: pass the asker's root.</param>
/// <param name="WithBodies">False tests only what stands for good.</param>
public readonly record struct QueryFilter(LayerMask Layers, bool WithTriggers = false, SceneObject? Except = null, bool WithBodies = true)
{
    public static implicit operator QueryFilter(LayerMask layers) => new(layers);
}
