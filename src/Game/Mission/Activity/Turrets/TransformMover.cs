using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>Raises and lowers a part between two positions. It starts at the lower one.</summary>
public sealed class TransformMover(Transform part, Vector3 downLocalPosition, Vector3 upLocalPosition)
{
    private const float Up = 1, Down = -1;

    private float currentDirection = Down, currentLerp;

    /// <summary>Ways a second.</summary>
    public float MoveSpeed { get; init; } = 1;

    public bool IsUp => currentLerp >= 1;

    /// <summary>Whether it is between its two positions, or about to leave one.</summary>
    public bool IsMoving => currentDirection > 0 ? currentLerp < 1 : currentLerp > 0;

    public void MoveUp() => currentDirection = Up;

    public void MoveDown() => currentDirection = Down;

    /// <summary>Puts it at the lower place at once.</summary>
    public void Reset() => (currentDirection, currentLerp, part.LocalPosition) = (Down, 0, downLocalPosition);

    public void UpdateProcess(float delta)
    {
        if (!IsMoving) return;
        currentLerp = Math.Clamp(currentLerp + currentDirection * MoveSpeed * delta, 0, 1);
        part.LocalPosition = Numbers.Lerp(downLocalPosition, upLocalPosition, currentLerp);
    }
}
