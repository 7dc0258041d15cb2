using System.Numerics;

namespace Halyard.Engine.Objects;

/// <summary>
/// Something that moves in physics steps and is drawn between them. Everything below it is drawn with the same correction,
/// so a hand on a steering wheel stays on it.
/// </summary>
public interface IShownBetweenSteps
{
    /// <summary>False at rest: the true place is the shown one.</summary>
    bool IsMoving { get; }

    /// <summary>Brings the true place in the world to the shown one.</summary>
    Matrix4x4 ShownCorrection { get; }
}
