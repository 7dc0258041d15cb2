using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Shows one model at many places that never move: trees, lamps, windows. Far cheaper than an object for each.</summary>
public sealed class CopiesRenderer : Renderer
{
    private bool[]? hidden;

    public required Model Model { get; init; }

    /// <summary>Places in the world.</summary>
    public required Matrix4x4[] Places { get; init; }

    /// <summary>Colours the copies one by one; empty for the model's own.</summary>
    public Vector4[] Tints { get; init; } = [];

    /// <summary>Metres from which on a copy is no longer drawn; 0 takes the renderer's own rule by size.</summary>
    public float Reach { get; init; }

    /// <summary>Radius and height of a trunk or pole that no camera keeps clear of: a copy fades before an eye gets into it.</summary>
    public Vector2 Stem { get; init; }

    public int HiddenCount { get; private set; }

    public bool IsHidden(int copy) => hidden?[copy] == true;

    /// <summary>Leaves one copy out, or brings it back. Costs as much as entering all of them anew.</summary>
    public void SetHidden(int copy, bool isHidden)
    {
        if (IsHidden(copy) == isHidden) return;
        (hidden ??= new bool[Places.Length])[copy] = isHidden;
        HiddenCount += isHidden ? 1 : -1;
        Changed();
    }
}
