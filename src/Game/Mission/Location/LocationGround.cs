using System.Numerics;

namespace Halyard.Game.Mission.Location;

/// <summary>The ground of the present location. Without streaming all of it exists from the start.</summary>
public sealed class LocationGround
{
    public IArrivingGround? Arriving { get; internal set; }

    /// <summary>Whether there will be ground to stand on in a place, but is none yet.</summary>
    public bool IsComing(Vector3 place) => Arriving?.IsComing(place) == true;
}
