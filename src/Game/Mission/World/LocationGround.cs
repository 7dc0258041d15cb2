using System.Numerics;

namespace Halyard.Game.Mission.World;

/// <summary>The ground of the present location. Without streaming all of it exists from the start.</summary>
public sealed class LocationGround
{
    public IArrivingGround? Arriving { get; internal set; }

    /// <summary>True where there will be ground to stand on, but is none yet.</summary>
    public bool IsComing(Vector3 place) => Arriving?.IsComing(place) == true;
}
