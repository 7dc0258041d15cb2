using System.Collections;
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// Flies the hero to a position, with sticks and triggers. A helicopter goes over the houses and stops there, unless it is in a hurry; a plane flies
/// straight at the goal and through it.
/// </summary>
internal sealed class ScriptFlyer(VehicleContainer vehicle, ScriptHands hands, ICameraManager camera, bool hurries)
{
    /// <summary>Distance to the goal in metres, and speed in metres a second, at which he has arrived.</summary>
    private const float ArrivalDistance = 4, ArrivalSpeed = 1;

    private readonly bool isPlane = vehicle.Info.Prototype == VehiclePrototype.Aircraft;

    private Vector3 Velocity => vehicle.Body.Velocity;

    /// <summary>Flies, and yields once for each frame while he may.</summary>
    public IEnumerable Fly(Func<Vector3> goal, Func<bool> isAtTheStick)
    {
        try
        {
            while (isAtTheStick())
            {
                var way = goal() - vehicle.Transform.Position;
                if (way.Length() < ArrivalDistance && (isPlane || hurries || Velocity.Length() < ArrivalSpeed)) break;
                if (isPlane) SteerPlane(way);
                else SteerHelicopter(way);
                yield return null;
            }
        }
        finally
        {
            Hold(Vector2.Zero, 0);
        }
    }

    /// <summary>Steers a helicopter. It heads where he looks, and the stick takes away what drifts aside.</summary>
    private void SteerHelicopter(Vector3 way)
    {
        const float topSpeed = 27, braking = 5, gain = 0.15f, climbing = 12, careful = 0.7f;
        hands.TurnView(camera.GetLookDirection().Flat(), way.Flat());
        float left = way.Flat().Length();
        float room = MathF.Min(Room(way.Flat().Unit()), hurries ? float.PositiveInfinity : left);
        var wanted = way.Flat().Unit() * MathF.Min(topSpeed, MathF.Sqrt(2 * braking * room));
        var push = wanted / topSpeed + (wanted - Velocity.Flat()) * gain;
        // As steep as the way is, and at the end as slow as the last metres need.
        float seconds = MathF.Max(1, left / MathF.Max(Velocity.Flat().Length(), 1));
        float rise = (float.IsFinite(room) && room < left ? climbing : Math.Clamp(way.Y / seconds, -climbing, climbing)) - Velocity.Y;
        Hold(new(Vector3.Dot(push, vehicle.Transform.Right), Vector3.Dot(push, vehicle.Transform.Forward)), MathF.Abs(rise) < careful ? 0 : rise);
    }

    /// <summary>Steers a plane: banks toward the goal and points the nose at it, at full throttle unless it lies inside his circle.</summary>
    private void SteerPlane(Vector3 way)
    {
        const float steepest = 28, bankPerDegree = 1.2f, softness = 8, behind = 60, circle = 150;
        float turn = Vectors.SignedAngle(vehicle.Transform.Forward.Flat(), way.Flat(), Vector3.UnitY);
        float bank = float.RadiansToDegrees(MathF.Asin(-vehicle.Transform.Right.Y)), nose = vehicle.Transform.Forward.Pitch();
        float wantedBank = Math.Clamp(turn * bankPerDegree, -steepest, steepest), wantedNose = Math.Clamp(way.Pitch(), -steepest, steepest);
        bool isInsideCircle = MathF.Abs(turn) > behind && way.Flat().Length() < circle;
        Hold(new((wantedBank - bank) / softness, (nose - wantedNose) / softness), isInsideCircle ? 0 : 1);
    }

    /// <summary>The distance to a wall that stands in his way, in metres.</summary>
    private float Room(Vector3 ahead)
    {
        const float seconds = 2, gap = 6;
        var hull = Probe.Box(vehicle.Transform.Position, vehicle.Info.VehicleDimensions with { Z = 1 }, Rotations.Look(ahead));
        var hit = hands.World.Physics.Sweep(hull, ahead, gap + Velocity.Length() * seconds, MissionLayers.FixedGround(hands.World.Layers));
        return hit.Found ? MathF.Max(0, hit.Distance - gap) : float.PositiveInfinity;
    }

    private void Hold(Vector2 stick, float triggers)
    {
        var input = hands.World.Input;
        input.Set(Axis.PadLeftX, Math.Clamp(stick.X, -1, 1));
        input.Set(Axis.PadLeftY, Math.Clamp(stick.Y, -1, 1));
        input.Set(Axis.PadRightTrigger, Math.Clamp(triggers, 0, 1));
        input.Set(Axis.PadLeftTrigger, Math.Clamp(-triggers, 0, 1));
    }
}
