using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>A state of the machines with which people get into vehicles and out of them. Most have a twin for the right side.</summary>
public sealed record SeatMove(string Left, string Right)
{
    public static readonly SeatMove Open = Sided("Open"), Pull = Sided("Pull"), Enter = Sided("Enter"), Close = Sided("Close"),
        Slide = Sided("Slide"), Exit = Sided("Exit"), Shut = Sided("Shut"), JumpOut = Sided("JumpOut"), Pulled = Sided("Pulled"),
        Seated = new("Seated", "Seated"), Dead = new("Dead", "Dead");

    public string On(VehicleSit seat) => seat.IsOnRight ? Right : Left;

    private static SeatMove Sided(string name) => new(name + "L", name + "R");
}
