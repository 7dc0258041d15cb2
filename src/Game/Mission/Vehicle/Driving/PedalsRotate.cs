using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>Turns a bicycle's crank while the rider pedals. The pedals stay level.</summary>
public sealed class PedalsRotate(CarVehicleParent vp, Transform crank, Transform[] pedals) : IFixedUpdateProcess
{
    /// <summary>Turns of the crank for one of the rear wheel.</summary>
    private const float RotateFactor = 0.33f;

    private float degreesASecond;

    /// <summary>Degrees that the crank has turned forward in all.</summary>
    public float Degrees { get; private set; }

    public void FixedUpdateProcess()
    {
        float rpm = vp.Suspensions[^1].Wheel.RawRPM;
        bool isPedalling = vp.RawAxisY * rpm > 0;
        degreesASecond = isPedalling ? float.RadiansToDegrees(rpm / DriveForce.RpmPerRadian) * RotateFactor : 0;
    }

    internal void Show(float delta)
    {
        if (degreesASecond == 0) return;
        Degrees += degreesASecond * delta;
        crank.LocalRotation = Rotations.About(Vector3.UnitX, Degrees % 360);
        foreach (var pedal in pedals) pedal.LocalRotation = Quaternion.Conjugate(crank.LocalRotation);
    }
}
