namespace Halyard.City.Look.Houses;

/// <summary>What covers a blind wall that is too high for a poster alone.</summary>
internal enum WallArt { Sea, Stripes, Name, Curtain, Windows, Creeper, Pipes }
