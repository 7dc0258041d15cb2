using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>Something that can be seen. Renderers only say what there is; the program with the window decides how it is drawn.</summary>
public abstract class Renderer : Component
{
    public bool CastsShadow { get; set; } = true;

    public LookValues Values { get; } = new();

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
