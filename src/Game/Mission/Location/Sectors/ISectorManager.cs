using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Location.Sectors;

/// <summary>Says which part of the location is alive: most things exist only in the active sectors round the player.</summary>
public interface ISectorManager : IBean, IEventController<SectorEvent, SectorEventParameters>
{
    bool IsInActiveSector(Vector3 position, out bool outOfSector);

    bool IsInActiveSector(Vector3 position);

    int GetSector(Vector3 position, out bool outOfSector);

    int GetSector(Vector3 position);

    int GetSectorCount();

    /// <summary>Draws an active sector; those beside and behind the player come more often than those ahead.</summary>
    int RandomPrioritySector();

    void GetActiveSectors(List<int> listForFill);

    /// <summary>Adds the sectors that a square touches; -1 for each cell outside the grid.</summary>
    void NonAllocCalculateSectorsAround(Vector3 position, float boxHalfSize, List<int> resultIndex);

    Vector3 TargetPosition();

    Vector3 GetSectorCenter(int sector);

    /// <summary>Keeps the sectors round something else active too.</summary>
    void AddAdditionalTrackTransform(Transform trackTransform, float radius);

    void RemoveAdditionalTrackTransform(Transform trackTransform, float radius);

    void UpdateActiveSectorsNow();

    bool IsGameZone(Vector3 position);

    bool IsTeleportZone(Vector3 position);

    bool OutOfWorldLimit(Vector3 position);

    void ClampPosByWorldLimit(Vector3 position, Vector3 safePoint, out Vector3 newPosition, out Quaternion newRotation);

    Vector3 ClampPosByWorldLimit(Vector3 position);
}
