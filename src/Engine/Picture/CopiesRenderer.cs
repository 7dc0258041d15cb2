using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Draws instances of one model at fixed positions: trees, lamps, windows. Far cheaper than an object for each.</summary>
public sealed class CopiesRenderer : Renderer
{
    private bool[]? hidden;

    public required Model Model
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    }

    /// <summary>World matrices of the instances.</summary>
    public required Matrix4x4[] Places { get; init; }

    /// <summary>Tint of each instance; empty for the model's own colours.</summary>
    public Vector4[] Tints { get; init; } = [];

    /// <summary>Draw distance in metres; 0 uses the general rule by size.</summary>
    public float Reach { get; init; }

    /// <summary>Radius and height of a trunk or pole that the camera may pass through: an instance fades before the camera gets into it.</summary>
    public Vector2 Stem { get; init; }

    /// <summary>
    /// What each instance hangs on, as the lens of a lamp does on its pole, where that is drawn at the same place. It gives way to the camera with it.
    /// </summary>
    public Model? HangsOn { get; init; }

    public int HiddenCount { get; private set; }

    public bool IsHidden(int copy) => hidden?[copy] == true;

    /// <summary>Hides or shows one instance. Costs as much as updating all of them.</summary>
    public void SetHidden(int copy, bool isHidden)
    {
        if (IsHidden(copy) == isHidden) return;
        (hidden ??= new bool[Places.Length])[copy] = isHidden;
        HiddenCount += isHidden ? 1 : -1;
        Changed();
    }
}
