using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Animates the belts of a tank and the wheels at their ends. Road wheels turn by themselves.</summary>
public sealed class TracksVisualiser
{
    /// <summary>Length of the belt that one picture shows, in metres.</summary>
    private const float PictureLength = 0.32f;

    private readonly ModelRenderer renderer;
    private readonly (Transform Part, float Radius)[] leftEnds, rightEnds;
    private Vector2 trackOffset;

    public TracksVisualiser(ModelKit kit)
    {
        renderer = kit.Renderer;
        (leftEnds, rightEnds) = (EndsOn("L"), EndsOn("R"));

        (Transform, float)[] EndsOn(string side) => [.. new[] { ("Idler" + side, 0.28f), ("Sprocket" + side, 0.3f) }
            .Where(end => kit.Parts.Has(end.Item1)).Select(end => (kit.Parts.Get(end.Item1).Transform, end.Item2))];
    }

    /// <param name="speed">Metres a second of the left and of the right belt.</param>
    public void Show(Vector2 speed, float delta)
    {
        if (speed.LengthSquared() < 0.0001f) return;
        trackOffset += speed * (delta / PictureLength);
        trackOffset -= new Vector2(MathF.Truncate(trackOffset.X), MathF.Truncate(trackOffset.Y));
        renderer.Values.Set(LookNames.PictureOffset, trackOffset.X);
        renderer.Values.Set(LookNames.SecondPictureOffset, trackOffset.Y);
        Turn(leftEnds, speed.X * delta);
        Turn(rightEnds, speed.Y * delta);
    }

    /// <summary>How fast the belts of a vehicle run, by what its wheels say.</summary>
    public static Vector2 SpeedOf(CarVehicleParent vehicle)
    {
        var sum = Vector2.Zero;
        foreach (var strut in vehicle.Suspensions)
        {
            float speed = strut.Wheel.CurrentRPM / DriveForce.RpmPerRadian * strut.Wheel.TireRadius;
            sum += strut.FlippedSideFactor < 0 ? new(speed, 0) : new(0, speed);
        }
        return sum / (vehicle.Suspensions.Length / 2f);
    }

    private static void Turn((Transform Part, float Radius)[] ends, float way)
    {
        foreach (var (part, radius) in ends)
            part.LocalRotation = Quaternion.Normalize(part.LocalRotation * Rotations.About(Vector3.UnitX, float.RadiansToDegrees(way / radius)));
    }
}
