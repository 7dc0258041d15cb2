using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera;

/// <summary>Helpers of cameras that orbit somebody.</summary>
public static class CameraUtils
{
    private const float ToRadians = MathF.PI / 180;

    /// <summary>Turns the view by one step of look commands.</summary>
    /// <param name="parameters">Speeds and limits.</param>
    /// <param name="useRawInput">The commands are speeds already.</param>
    /// <param name="stats">Heading and lift, which change.</param>
    /// <param name="input">Left and down are positive.</param>
    /// <param name="deltaTime">Length of the step.</param>
    public static Quaternion CalculateCameraRotationByInput(RotationByInputParams parameters, bool useRawInput, ref DummyStats stats, Vector2 input,
        float deltaTime)
    {
        if (!useRawInput)
        {
            input.Y = MathF.CopySign(parameters.XSpeed[MathF.Abs(input.Y)], input.Y);
            input.X = MathF.CopySign(parameters.YSpeed[MathF.Abs(input.X)], input.X);
        }
        input *= deltaTime * parameters.SpeedMult;
        float pitch = Math.Clamp(stats.RotationX + input.Y, parameters.YLimitMin * ToRadians, parameters.YLimitMax * ToRadians);
        float yaw = (stats.RotationY - input.X) % (2 * MathF.PI);
        stats.RotationX = float.IsFinite(pitch) ? pitch : 0;
        stats.RotationY = float.IsFinite(yaw) ? yaw : 0;
        return stats.ReqRotation = Rotations.Euler(stats.RotationX / ToRadians, stats.RotationY / ToRadians, 0);
    }

    public static DummyStats GetDummyStatusFromPosture(CameraPosture posture)
    {
        var angles = posture.Rotation.ToEuler() * ToRadians;
        return new()
        {
            ReqRotation = posture.Rotation,
            ReqPosition = posture.Position,
            RotationX = angles.X > MathF.PI ? angles.X - 2 * MathF.PI : angles.X,
            RotationY = angles.Y,
        };
    }
}
