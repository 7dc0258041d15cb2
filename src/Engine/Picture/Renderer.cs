using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>The base of everything visible. Renderers only hold data; the program with the window draws it.</summary>
public abstract class Renderer : Component
{
    private LookValues? values;

    public bool CastsShadow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    } = true;

    public LookValues Values => values ??= new(Changed);

    public bool HasValues => values is { All.Count: > 0 };

    /// <summary>
    /// Opacity that the last picture of a camera with a subject left to a person or what he wears: 0 where he was left out, since he stood in the way.
    /// </summary>
    public float Clearance { get; set; } = 1;

    /// <summary>Incremented when anything but the transform and the pose has changed.</summary>
    public int Version { get; private set; }

    /// <summary>Index in the set of its kind, so that removal takes no search; -1 while it is not visible.</summary>
    internal int Slot { get; set; } = -1;

    protected void Changed()
    {
        Version++;
        if (Slot >= 0) World.Picture.Changed(this);
    }

    protected override void OnEnable() => World.Picture.Add(this);

    protected override void OnDisable() => World.Picture.Remove(this);
}
