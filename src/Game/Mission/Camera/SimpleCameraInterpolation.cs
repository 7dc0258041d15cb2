using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera;

/// <summary>
/// Blends from one view to another. The difference decays in a fixed time, so the player's input turns the view at once meanwhile, and the movement
/// is the same at any frame rate.
/// </summary>
public sealed class SimpleCameraInterpolation
{
    private readonly CameraPosture result = new(Vector3.Zero, Quaternion.Identity);
    private float interpolationTime;
    private float interpolationDuration;
    private bool isStarting;
    private Vector3 gap;
    private Quaternion turn;

    /// <summary>Share of the new view that the last answer had.</summary>
    public float LastInterpolationWeight { get; private set; } = 1;

    public bool IsInterpolationFinish() => interpolationTime >= interpolationDuration;

    public void ResetInterpolation(float newInterpolationDuration)
    {
        interpolationDuration = newInterpolationDuration;
        interpolationTime = 0;
        isStarting = true;
    }

    /// <summary>Ends the glide.</summary>
    public void Reset() => interpolationTime = interpolationDuration;

    /// <param name="current">The view of the last step.</param>
    /// <param name="desired">Where the camera wants to be by now.</param>
    /// <param name="delta">Length of the step.</param>
    public CameraPosture Interpolate(CameraPosture current, CameraPosture desired, float delta)
    {
        if (IsInterpolationFinish()) return desired;
        if (isStarting)
        {
            isStarting = false;
            gap = current.Position - desired.Position;
            turn = current.Rotation * Quaternion.Conjugate(desired.Rotation);
        }
        interpolationTime += delta;
        LastInterpolationWeight = Numbers.SmoothStep(0, 1, interpolationTime / interpolationDuration);
        var left = Quaternion.Slerp(turn, Quaternion.Identity, LastInterpolationWeight) * desired.Rotation;
        result.Set(desired.Position + gap * (1 - LastInterpolationWeight), Rotations.Look(Vector3.Transform(Vector3.UnitZ, left)));
        return result;
    }
}
