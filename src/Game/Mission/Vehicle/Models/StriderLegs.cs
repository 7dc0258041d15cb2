using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>
/// Procedural gait and inverse kinematics (IK) for a machine on two legs. A foot on the ground stays planted while the body passes over it, and in
/// between swings to where the next stance will begin.
/// </summary>
public sealed class StriderLegs
{
    /// <summary>Distance that the body travels over a standing foot at most, in metres.</summary>
    private const float LongestStance = 1.7f;

    /// <summary>Seconds of a whole cycle, left and right.</summary>
    private const float SlowestCycle = 1.5f;

    /// <summary>Speed in metres a second and distance in metres below both of which it stands still.</summary>
    private const float RestingPace = 0.15f, RestingError = 0.12f;

    /// <summary>Speed at which hardly a foot is on the ground, in metres a second.</summary>
    private const float Gallop = 15;

    private const float SpringRate = 13, SpringDamping = 0.45f, DeepestCrouch = 0.45f;

    private readonly Leg[] legs;
    private readonly (Transform Part, Vector3 Place)[] carried;
    private float phase, crouch, crouchSpeed, airborne;

    public StriderLegs(ModelParts parts)
    {
        legs = [new(parts, "L", 0), new(parts, "R", 0.5f)];
        carried = [.. new[] { "Body", "Torso" }.Select(name => parts.Get(name).Transform).Select(part => (part, part.LocalPosition))];
    }

    /// <summary>Raised when a foot comes down, with its position in the world.</summary>
    public event Action<Vector3>? Stepped;

    /// <param name="delta">Seconds.</param>
    /// <param name="velocity">Metres a second along the machine's own axes.</param>
    /// <param name="turnSpeed">Degrees a second, positive to the right.</param>
    /// <param name="isOnGround">In the air the legs hang, and they give way as it lands.</param>
    public void Walk(float delta, Vector3 velocity, float turnSpeed, bool isOnGround)
    {
        if (delta <= 0) return;
        if (isOnGround && airborne == 1)
        {
            crouchSpeed -= 4;
            foreach (var leg in legs) Stepped?.Invoke(leg.Sole);
        }

        airborne = isOnGround ? Numbers.Toward(airborne, 0, delta * 8) : Numbers.Toward(airborne, 1, delta * 5);
        float turn = float.DegreesToRadians(turnSpeed);
        float pace = velocity.Flat().Length() + MathF.Abs(turn) * Leg.Aside;
        bool isWalking = isOnGround && (pace > RestingPace || Array.Exists(legs, leg => !leg.IsAtRest));
        float stance = Numbers.Lerp(0.62f, 0.22f, pace / Gallop), cycle = MathF.Min(SlowestCycle, LongestStance / MathF.Max(pace * stance, 0.01f));
        if (isWalking) phase = (phase + delta / cycle) % 1;
        foreach (var leg in legs)
        {
            if (leg.Move(phase, stance, cycle, velocity.Flat(), turn, isWalking ? delta : 0)) Land(leg, pace);
        }
        Sink(delta);
        foreach (var (part, place) in carried) part.LocalPosition = place + Vector3.UnitY * crouch;
        foreach (var leg in legs) leg.Show(crouch, airborne);
    }

    private void Land(Leg leg, float pace)
    {
        crouchSpeed -= 0.35f + 0.05f * pace;
        Stepped?.Invoke(leg.Sole);
    }

    /// <summary>Sinks and rises: the body rides on a damped spring, which each step pushes down.</summary>
    private void Sink(float delta)
    {
        crouchSpeed -= (crouch * SpringRate + crouchSpeed * 2 * SpringDamping) * SpringRate * delta;
        crouch = Math.Clamp(crouch + crouchSpeed * delta, -DeepestCrouch, 0.06f);
    }

    private sealed class Leg
    {
        /// <summary>Distance from the middle of the machine, in metres.</summary>
        public const float Aside = 0.86f;

        private readonly Transform root, thigh, shin, foot;
        private readonly Vector3 hip, rest;
        private readonly float start, thighLength, shinLength, thighAngle, shinAngle, outward;
        private Vector3 place, lifted;
        private float height;
        private bool isSwinging;

        public Leg(ModelParts parts, string side, float start)
        {
            this.start = start;
            (thigh, shin, foot) = (parts.Get("Thigh" + side).Transform, parts.Get("Shin" + side).Transform, parts.Get("Foot" + side).Transform);
            root = parts.Transform;
            (hip, outward) = (thigh.LocalPosition, shin.LocalPosition.X + foot.LocalPosition.X);
            rest = place = hip + shin.LocalPosition + foot.LocalPosition;
            (thighLength, thighAngle) = Measure(shin.LocalPosition);
            (shinLength, shinAngle) = Measure(foot.LocalPosition);
        }

        public bool IsAtRest => !isSwinging && Vector3.Distance(place, rest) < RestingError;

        public Vector3 Sole => root.ToWorld(place with { Y = 0 });

        /// <returns>Whether it came down just now.</returns>
        public bool Move(float phase, float stance, float cycle, Vector3 velocity, float turn, float delta)
        {
            float own = (phase + start) % 1, swing = (own - stance) / (1 - stance);
            if (swing < 0)
            {
                bool hasLanded = isSwinging;
                (isSwinging, height) = (false, 0);
                place += GroundSpeed(place, velocity, turn) * delta;
                return hasLanded;
            }
            if (!isSwinging) (isSwinging, lifted) = (true, place);
            // From one place on the ground to another, where the middle of the next stance will be at rest.
            lifted += GroundSpeed(lifted, velocity, turn) * delta;
            var landing = rest - GroundSpeed(rest, velocity, turn) * (cycle * (stance / 2 + (1 - swing) * (1 - stance)));
            place = Vector3.Lerp(lifted, landing, Numbers.SmoothStep(0, 1, swing));
            height = MathF.Sin(MathF.PI * swing) * MathF.Min(0.24f + 0.04f * velocity.Length(), 0.6f);
            return false;
        }

        /// <summary>Bends hip and knee so that the ankle gets there, and keeps the foot level.</summary>
        public void Show(float crouch, float airborne)
        {
            var shift = Vector3.UnitY * crouch;
            var ankle = Vector3.Lerp(place + Vector3.UnitY * height, rest + new Vector3(0, 0.32f, -0.22f), airborne);
            var reach = ankle - hip - shift;
            float down = MathF.Sqrt(MathF.Max(reach.X * reach.X + reach.Y * reach.Y - outward * outward, 0.01f));
            float roll = MathF.Atan2(reach.X, -reach.Y) - MathF.Atan2(outward, down);
            float length = Math.Clamp(MathF.Sqrt(down * down + reach.Z * reach.Z), 0.4f, (thighLength + shinLength) * 0.995f);
            float aim = MathF.Atan2(reach.Z, -down);
            float bend = MathF.Acos(Cosine(thighLength, length, shinLength)), knee = MathF.Acos(Cosine(thighLength, shinLength, length));
            float atHip = aim + bend - thighAngle, atKnee = aim + bend + knee - MathF.PI - shinAngle - atHip;
            thigh.LocalPosition = hip + shift;
            thigh.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, roll) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, atHip);
            shin.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, atKnee);
            float toes = height * 0.5f + airborne * 0.35f;
            foot.LocalRotation = Quaternion.Conjugate(thigh.LocalRotation * shin.LocalRotation) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, toes);
        }

        /// <summary>How the ground below a place moves, seen from the machine.</summary>
        private static Vector3 GroundSpeed(Vector3 place, Vector3 velocity, float turn) => new Vector3(-place.Z, 0, place.X) * turn - velocity;

        /// <summary>The cosine of the angle opposite the third side of a triangle.</summary>
        private static float Cosine(float a, float b, float opposite) => Math.Clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1, 1);

        /// <summary>The length and direction of a bone, seen from the side.</summary>
        private static (float Length, float Angle) Measure(Vector3 bone) => (new Vector2(bone.Y, bone.Z).Length(), MathF.Atan2(bone.Z, bone.Y));
    }
}
