using System.Numerics;

namespace Halyard.Engine.Objects;

/// <summary>
/// Something that moves in physics steps and is drawn interpolated. Everything below it gets the same correction, so a hand on a steering wheel stays
/// on it.
/// </summary>
public interface IShownBetweenSteps
{
    /// <summary>False at rest: the true transform is the shown one.</summary>
    bool IsMoving { get; }

    /// <summary>The matrix from the true to the interpolated transform, in world space.</summary>
    Matrix4x4 ShownCorrection { get; }
}
