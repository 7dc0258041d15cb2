using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Traffic;

public enum GpsLineType { Free = 0, QuestMark = 1, PlayerMark = 2 }

/// <summary>Finds the routes shown on the map and on the road.</summary>
public interface IGpsManager : IBean
{
    void SetNewDestination(Vector3 position, GpsLineType type);

    void DeleteDestination(GpsLineType type);

    /// <summary>Shows routes, which is only done while the hero drives. Their destinations stay.</summary>
    void SetActiveGps(bool enable);
}
