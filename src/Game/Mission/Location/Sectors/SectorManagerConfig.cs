using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Location.Sectors;

/// <summary>
/// The grid of equal squares that a location is cut into, and how far one may go in it. Sectors count from the south-west, row by row;
/// -1 stands for none.
/// </summary>
public class SectorManagerConfig
{
    /// <summary>Distance inside the edge of the play zone at which somebody stands who is brought back.</summary>
    public const float PlayerAdditionalTeleportDistance = 80;

    /// <summary>Makes a grid of so many sectors a side round the middle of the location.</summary>
    public SectorManagerConfig(Box gameLocationSize, int sectorLineCount = 90, float sectorSize = 30)
    {
        (GameLocationSize, SectorLineCount, SectorSize) = (gameLocationSize, sectorLineCount, sectorSize);
        var half = new Vector3(sectorLineCount * sectorSize / 2, 0, sectorLineCount * sectorSize / 2);
        StartPointOfSectorGrid = gameLocationSize.Centre.Flat() - half;
        EndPointOfSectorGrid = gameLocationSize.Centre.Flat() + half;
    }

    public Box GameLocationSize { get; }
    public Vector3 GameZoneCenter => GameLocationSize.Centre;
    /// <summary>Distance from the middle beyond which the player is warned, in metres.</summary>
    public float GameZoneRadius { get; init; } = 1280;

    /// <summary>Distance beyond which he is brought back, in metres.</summary>
    public float StartTeleportRadius { get; init; } = 1480;

    public int SectorLineCount { get; }
    public int SectorCount => SectorLineCount * SectorLineCount;
    public float SectorSize { get; }
    public Vector3 StartPointOfSectorGrid { get; }
    public Vector3 EndPointOfSectorGrid { get; }

    /// <summary>The sector of a position. One outside the grid counts to the nearest sector of its edge and sets the flag.</summary>
    public int GetSector(Vector3 position, out int x, out int z, out bool outOfSector)
    {
        Vector3 start = StartPointOfSectorGrid, end = EndPointOfSectorGrid;
        outOfSector = !(position.X >= start.X && position.X <= end.X && position.Z >= start.Z && position.Z <= end.Z);
        x = Math.Clamp((int)((position.X - start.X) / SectorSize), 0, SectorLineCount - 1);
        z = Math.Clamp((int)((position.Z - start.Z) / SectorSize), 0, SectorLineCount - 1);
        return x + z * SectorLineCount;
    }

    public int SectorByCoords(int x, int z)
        => x >= 0 && z >= 0 && x < SectorLineCount && z < SectorLineCount ? x + z * SectorLineCount : -1;

    public bool TryGetSectorCenter(int sector, out Vector3 position)
    {
        bool exists = sector >= 0 && sector < SectorCount;
        position = exists ? CenterOf(sector) : Vector3.Zero;
        return exists;
    }

    public bool TryGetSectorCenter(int x, int z, out Vector3 position) => TryGetSectorCenter(SectorByCoords(x, z), out position);

    /// <summary>The middle of a sector, for any number, also one that names none.</summary>
    public Vector3 CenterOf(int sector)
        => StartPointOfSectorGrid + new Vector3(sector % SectorLineCount + 0.5f, 0, sector / SectorLineCount + 0.5f) * SectorSize;

    public bool IsGameZone(Vector3 position)
        => position.Y > GameLocationSize.Min.Y && Vector3.Distance(position, GameZoneCenter) < GameZoneRadius;

    public bool IsTeleportZone(Vector3 position)
        => position.Y < GameLocationSize.Min.Y || Vector3.Distance(position, GameZoneCenter) > StartTeleportRadius;

    public bool OutOfWorldLimit(Vector3 position) => !GameLocationSize.Contains(position);

    public Vector3 ClampPosByWorldLimit(Vector3 position) => Vector3.Clamp(position, GameLocationSize.Min, GameLocationSize.Max);

    /// <summary>
    /// The place for somebody who left the location: back inside the play zone, looking at its middle. Who fell out of it goes to the safe point.
    /// </summary>
    public void ClampPosByWorldLimit(Vector3 position, Vector3 safePoint, out Vector3 newPosition, out Quaternion newRotation)
    {
        if (position.Y < GameLocationSize.Min.Y)
        {
            (newPosition, newRotation) = (safePoint, Quaternion.Identity);
            return;
        }
        var inward = (GameZoneCenter - position).Unit();
        var outward = (ClampPosByWorldLimit(position) - GameZoneCenter).Unit();
        newPosition = (GameZoneCenter + outward * GameZoneRadius + inward * PlayerAdditionalTeleportDistance).WithY(position.Y);
        newRotation = Rotations.Look(inward.Flat().Unit(), Vector3.UnitY);
    }
}
