namespace Halyard.City.Land;

/// <summary>The ground of one tile with its kerbs and quay walls.</summary>
public sealed record TileGround(GroundPatch[] Patches, Kerb[] Kerbs, QuayWall[] Quays);
