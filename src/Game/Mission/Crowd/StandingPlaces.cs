using System.Numerics;
using Halyard.City.Blocks;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Crowd;

/// <summary>A place where somebody of the quarter stands or sits.</summary>
/// <param name="Doings">What he takes turns with there; without any, what he does anywhere.</param>
public sealed record StandingPlace(Vector3 Point, Quaternion Rotation, Key<PedestrianAnimationSetInfo>[] Doings)
{
    /// <summary>Whether people only meet there, away from the streets. A hero in a hurry would not come past.</summary>
    public bool IsOnForecourt { get; init; }

    /// <summary>Whether nothing brings people there: it is used only where the hero would see hardly anybody else.</summary>
    public bool IsSpare { get; init; }

    /// <summary>When people come there. Whoever is there stays on.</summary>
    public DaySpan Hours { get; init; }

    /// <summary>The bench or table at which he sits, if he does.</summary>
    public Thing? Seat { get; init; }
}

/// <summary>All such places of a location.</summary>
public sealed class StandingPlaces : Component
{
    private readonly HashSet<Thing> goneSeats = [];

    public required StandingPlace[] Places { get; init; }

    /// <summary>Whether they are spectators, who stay where they are when there is a fight.</summary>
    public bool AreSpectators { get; init; }

    /// <summary>Notes that a thing has been knocked out of its place, or is back.</summary>
    public void SetStanding(Thing thing, bool stands)
    {
        if (stands) goneSeats.Remove(thing);
        else goneSeats.Add(thing);
    }

    /// <summary>False where somebody would sit on air.</summary>
    public bool HasSeat(StandingPlace place) => goneSeats.Count == 0 || place.Seat is not { } seat || !goneSeats.Contains(seat);
}
