namespace Halyard.Game.Mission.Location.Sectors;

/// <summary>Value that an overriding grid keeps, while the rest follows from the grid below it.</summary>
public enum OverrideType { None = 0, LineCount = 1, SectorSize = 2 }
