using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle.Neighbours;

/// <summary>Lifting balloons.</summary>
public interface IAerostatManager : IBean
{
    /// <summary>Ties a balloon to a body; none where there is no balloon to be had.</summary>
    /// <param name="height">In the world, to which it rises.</param>
    IAerostatController? RegisterAerostat(int id, IAerostatMover mover, Body body, Vector3 localPoint, float height);

    /// <summary>The balloon flies away.</summary>
    void RemoveBallon(int id);
}

/// <summary>A balloon and what hangs on it.</summary>
public interface IAerostatController
{
    /// <summary>Lifts, once a physics step.</summary>
    void ProceedFixedUpdate();
}

/// <summary>Holds something that hangs on a balloon.</summary>
public interface IAerostatMover
{
    /// <summary>The balloon has burst.</summary>
    void BlowBallon(int id);
}
