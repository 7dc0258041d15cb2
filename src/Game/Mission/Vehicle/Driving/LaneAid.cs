using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// Steering aid for keys: a vehicle that is not steered turns gently along the lane that it nearly follows. So a tap moves it aside and does not turn it off
/// the road, and slight bends need no key at all.
/// </summary>
/// <param name="length">Of the vehicle, in metres.</param>
public sealed class LaneAid(CarVehicleParent vehicle, GroundedVehicleMap roads, float length)
{
    /// <summary>Speed in metres a second from which it helps, and the sideways one of a slide, in which it does not.</summary>
    private const float LeastSpeed = 6, Slide = 2;

    /// <summary>Metres beside a lane within which that counts, and the cosine of the angle between the two.</summary>
    private const float Reach = 6, LeastCosine = 0.95f;

    /// <summary>
    /// Seconds in which it turns into the lane, as that leads there by then, and the fastest turn: in radians a second, and by the metres a second squared
    /// that pull outward. Real bends are the driver's.
    /// </summary>
    private const float TurnSeconds = 0.8f, MostTurn = 0.22f, MostPull = 4.5f;

    /// <summary>Metres by which it may be beside the middle of its lane, and the slope at which it comes back: for each metre more, and at most.</summary>
    private const float Play = 0.5f, SlopeBack = 0.05f, MostSlopeBack = 0.09f;

    private const float LookSeconds = 0.1f;

    private Vector3 way;
    private double nextLook;

    public void Step()
    {
        var (body, speed) = (vehicle.Body, vehicle.LocalVelocity.Z);
        if (speed < LeastSpeed || vehicle.GroundedWheels == 0 || MathF.Abs(vehicle.LocalVelocity.X) > Slide) return;
        var heading = body.Transform.Forward.Flat().Unit();
        if (body.Clock.Now >= nextLook)
        {
            nextLook = body.Clock.Now + LookSeconds;
            var ahead = body.Transform.Position + heading * (speed * TurnSeconds);
            way = default;
            if (roads.FindLane(ahead, heading, Reach, LeastCosine) is { } lane)
            {
                var aside = (lane.Middle - ahead).Flat();
                way = (lane.Way + aside.Unit() * Math.Clamp((aside.Length() - Play) * SlopeBack, 0, MostSlopeBack)).Unit();
            }
        }
        if (way == default) return;
        float most = MathF.Min(MostTurn, MostPull / speed);
        vehicle.Steering.TurnWhenLetGo(Math.Clamp(Vector3.Cross(heading, way).Y / TurnSeconds, -most, most), length);
    }
}
