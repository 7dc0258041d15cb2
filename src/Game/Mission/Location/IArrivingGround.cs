using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location;

/// <summary>Ground that is streamed while the game runs, the nearest first.</summary>
public interface IArrivingGround
{
    /// <summary>Person around whom ground is kept, too, however far away the camera is.</summary>
    Transform? Guest { get; set; }

    /// <summary>Whether there will be ground to stand on in a place, but is none yet.</summary>
    bool IsComing(Vector3 place);

    /// <summary>Makes the ground of a place at once, however long the frame gets.</summary>
    void Fetch(Vector3 place);
}
