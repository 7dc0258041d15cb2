using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>The swinging tail of a submarine, and the screw at its end.</summary>
public sealed class SwimmingTail(ModelKit kit)
{
    /// <summary>Swing to either side, in degrees: at rest, at full speed, and for each radian a second of a turn.</summary>
    private const float RestSwing = 3, FullSwing = 12, TurnSwing = 9, MostSwing = 20;

    /// <summary>Rate of the swing at rest, in radians a second, and what full speed adds.</summary>
    private const float RestRate = 1.2f, FullRate = 5;

    /// <summary>Rate of the screw at full speed, in degrees a second.</summary>
    private const float ScrewRate = 1100;

    private readonly Transform? tail = kit.Find("Tail"), screw = kit.Find("Propeller");
    private float swing;
    private float screwTurn;

    /// <param name="effort">Share of its full speed; negative astern.</param>
    /// <param name="turn">Radians a second to the right.</param>
    public void Show(float effort, float turn, float delta)
    {
        float share = MathF.Min(1, MathF.Abs(effort));
        swing = (swing + (RestRate + FullRate * share) * delta) % MathF.Tau;
        float angle = MathF.Sin(swing) * Numbers.Lerp(RestSwing, FullSwing, share) - turn * TurnSwing;
        tail?.LocalRotation = Rotations.Yaw(Math.Clamp(angle, -MostSwing, MostSwing));
        screwTurn = (screwTurn + effort * ScrewRate * delta) % 360;
        screw?.LocalRotation = Rotations.About(Vector3.UnitZ, screwTurn);
    }
}
