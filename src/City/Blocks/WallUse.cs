namespace Halyard.City.Blocks;

/// <summary>What a wall faces. A party wall stands against the neighbour's and has windows only above it.</summary>
public enum WallUse { Street, Court, Party }
