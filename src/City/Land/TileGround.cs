namespace Halyard.City.Land;

/// <summary>The ground of one tile and the edges in it.</summary>
public sealed record TileGround(GroundPatch[] Patches, Kerb[] Kerbs, QuayWall[] Quays);
