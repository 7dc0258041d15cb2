namespace Halyard.City.Blocks;

/// <summary>Building types. A tower is made of three: podium, shaft and crown, each standing on the one before.</summary>
public enum BuildingForm { Row, BackHouse, House, Slab, Shed, Stack, Office, Podium, Shaft, Crown }
