using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Lets the belts of a tank run, and the wheels that lead them round at their ends turn with them. Road wheels turn by themselves.</summary>
public sealed class TracksVisualisator
{
    /// <summary>Metres of belt that one picture shows.</summary>
    private const float PictureLength = 0.32f;

    private readonly ModelRenderer renderer;
    private readonly (Transform Part, float Radius)[] ends;
    private float trackOffset;

    public TracksVisualisator(ModelKit kit)
    {
        renderer = kit.Renderer;
        ends = [.. new[] { ("IdlerL", 0.28f), ("IdlerR", 0.28f), ("SprocketL", 0.3f), ("SprocketR", 0.3f) }
            .Where(end => kit.Parts.Has(end.Item1)).Select(end => (kit.Parts.Get(end.Item1).Transform, end.Item2))];
    }

    /// <param name="speed">Metres a second of the belts, the mean of both.</param>
    public void Show(float speed, float delta)
    {
        if (MathF.Abs(speed) < 0.01f) return;
        trackOffset = (trackOffset + speed * delta / PictureLength) % 1;
        renderer.Values.Set(LookNames.PictureOffset, trackOffset);
        foreach (var (part, radius) in ends)
            part.LocalRotation = Quaternion.Normalize(part.LocalRotation * Rotations.About(Vector3.UnitX, float.RadiansToDegrees(speed * delta / radius)));
    }

    /// <summary>What the wheels of a vehicle say that its belts do.</summary>
    public static float SpeedOf(CarVehicleParent vehicle)
    {
        float sum = 0;
        foreach (var strut in vehicle.Suspensions) sum += strut.Wheel.CurrentRPM / DriveForce.RpmPerRadian * strut.Wheel.TireRadius;
        return sum / vehicle.Suspensions.Length;
    }
}
