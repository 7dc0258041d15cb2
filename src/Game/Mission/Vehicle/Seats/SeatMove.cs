using Halyard.Engine.Animation;

namespace Halyard.Game.Mission.Vehicle.Seats;

/// <summary>States of the animators for getting into vehicles and out of them. Most have a twin for the right side.</summary>
public sealed record SeatMove(string Left, string Right)
{
    /// <summary>Share of <see cref="Pulled"/> at which he hits the ground, and of <see cref="Shut"/> at which he has pushed the door.</summary>
    public const float PulledDown = 0.7f, DoorShuts = 0.4f;

    public static readonly SeatMove Open = Sided("Open"), Pull = Sided("Pull"), Enter = Sided("Enter"), Close = Sided("Close"),
        Slide = Sided("Slide"), Exit = Sided("Exit"), Shut = Sided("Shut"), JumpOut = Sided("JumpOut"), Pulled = Sided("Pulled"),
        Seated = new("Seated", "Seated"), Passenger = new("Passenger", "Passenger"), Dead = new("Dead", "Dead");

    /// <summary>The state of a rider with a foot on the ground.</summary>
    public static readonly int StandingHash = AnimationName.Hash("Standing");

    public string On(VehicleSit seat) => seat.IsOnRight ? Right : Left;

    private static SeatMove Sided(string name) => new(name + "L", name + "R");
}
