using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>Something that can be seen. Renderers only say what there is; the program with the window decides how it is drawn.</summary>
public abstract class Renderer : Component
{
    private bool castsShadow = true;
    private LookValues? values;

    public bool CastsShadow
    {
        get => castsShadow;
        set
        {
            if (castsShadow == value) return;
            castsShadow = value;
            Changed();
        }
    }

    public LookValues Values => values ??= new(Changed);

    public bool HasValues => values is { All.Count: > 0 };

    /// <summary>Goes up when anything but the place and the pose has changed.</summary>
    public int Version { get; private set; }

    /// <summary>Place in the set of its kind, so that leaving it takes no search; -1 while it can't be seen.</summary>
    internal int Slot { get; set; } = -1;

    protected void Changed()
    {
        Version++;
        if (Slot >= 0) World.Picture.Changed(this);
    }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
