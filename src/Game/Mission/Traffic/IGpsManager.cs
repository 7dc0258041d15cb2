using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Traffic;

public enum GpsLineType { Free = 0, QuestMark = 1, PlayerMark = 2 }

/// <summary>Finds the routes shown on the map and on the road.</summary>
public interface IGpsManager : IBean
{
    /// <param name="position">Where the way leads.</param>
    /// <param name="type">Whose way it is.</param>
    /// <param name="onwards">How it goes on from there: after whom he pursues, or in a race, in which no other way is shown.</param>
    void SetNewDestination(Vector3 position, GpsLineType type, IReadOnlyList<Vector3>? onwards = null);

    void DeleteDestination(GpsLineType type);

    /// <summary>Shows routes, which is only done while the hero drives. Their destinations stay.</summary>
    void SetActiveGps(bool enable);

    /// <summary>Whether a quest's vehicle is pursued. Then only the map shows the route to the player's own mark: on the road it would lead him astray.</summary>
    bool IsPursuit { set; }
}
