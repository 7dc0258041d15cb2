namespace Halyard.Game.Mission.World.City.Streets;

public enum MarkKind { Line, Divider, StopLine, Crossing, Bay, Arrow, Patch, Seam }
