using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// The buoyancy of a closed car. It floats on the air in its body, which leaks out from the engine backwards: so its nose goes down first, and the rest follows.
/// </summary>
/// <param name="size">Width, height and length.</param>
public sealed class Flotation(CarVehicleParent car, Vector3 size)
{
    private const float Gravity = 9.81f;

    /// <summary>Seconds until no air is left, and ashore no water.</summary>
    private const float FillSeconds = 7;

    /// <summary>Share of its height that lies under water while it floats.</summary>
    private const float Draught = 0.55f;

    /// <summary>Share of its weight that the water carries at most: of a car full of air, and of one full of water.</summary>
    private const float DryLift = 2.2f, DrownedLift = 0.75f;

    /// <summary>How hard its low centre of mass rights it, in radians a second squared, and the shares of a spin and of a rise that water takes in a second.</summary>
    private const float Righting = 6, SpinDamping = 2.5f, RiseDamping = 2.5f;

    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

    private readonly Vector2 reach = new(size.X * 0.42f, size.Z * 0.42f);

    /// <summary>Whether water carries it, and no wheel.</summary>
    public bool IsAfloat { get; private set; }

    /// <summary>Advances by one physics step.</summary>
    internal void FixedUpdateProcess()
    {
        IsAfloat = false;
        if (car.WaterLevel is not { } level)
        {
            car.Flooded = MathF.Max(0, car.Flooded - Clock.Step / FillSeconds);
            return;
        }
        var body = car.Body;
        car.Flooded = MathF.Min(1, car.Flooded + Clock.Step / FillSeconds);
        float carried = 0;
        foreach (var corner in Corners)
        {
            var place = body.Transform.ToWorld(new(corner.X * reach.X, 0, corner.Y * reach.Y));
            float depth = level - place.Y;
            if (depth <= 0) continue;
            float water = (car.Flooded * 2 - (corner.Y > 0 ? 0 : 1)).Clamp01();
            float share = MathF.Min(depth / (size.Y * Draught), Numbers.Lerp(DryLift, DrownedLift, water)) / Corners.Length;
            carried += share;
            var lift = Vector3.UnitY * (share * (Gravity - body.VelocityAt(place).Y * RiseDamping));
            // Held by the corners of its floor it would float upside down just as steadily.
            if (body.Transform.Up.Y > 0) body.PushAt(lift, place, ForceMode.Acceleration);
            else body.Push(lift, ForceMode.Acceleration);
        }
        IsAfloat = carried > 0 && car.GroundedWheels == 0;
        body.Twist((Vector3.Cross(body.Transform.Up, Vector3.UnitY) * Righting - body.AngularVelocity * SpinDamping) * MathF.Min(1, carried), ForceMode.Acceleration);
    }
}
