namespace Halyard.City.Look.Houses;

/// <summary>Flags for the details that houses of one style have.</summary>
[Flags]
internal enum Feature
{
    None = 0,
    Sills = 1,
    Hoods = 1 << 1,
    FlowerBoxes = 1 << 2,
    Drainpipes = 1 << 3,
    IronBalconies = 1 << 4,
    SunBalconies = 1 << 5,
    FlagBalconies = 1 << 6,
    FireEscapes = 1 << 7,
    Buttresses = 1 << 8,
    Porch = 1 << 9,
    Portico = 1 << 10,
    DoorCanopy = 1 << 11,
    Neon = 1 << 12,
    Murals = 1 << 13,
    GhostSigns = 1 << 14,
    Billboards = 1 << 15,
    Chimneys = 1 << 16,
    Dormers = 1 << 17,
    Tanks = 1 << 18,
    Stacks = 1 << 19,
    Terrace = 1 << 20,
    SignalFlags = 1 << 21,
    RoofName = 1 << 22,
    Balustrade = 1 << 23,
    Vents = 1 << 24,
    ShedNumber = 1 << 25,

    /// <summary>A curtain wall: all storeys look alike, and there is a lobby in place of a door.</summary>
    CurtainWall = 1 << 26,

    /// <summary>Roller doors as wide as a lorry.</summary>
    Gates = 1 << 27,

    /// <summary>Flat pillars at the corners of every wall.</summary>
    Pilasters = 1 << 28,

    /// <summary>An iron ring that is painted beside each door.</summary>
    MooringRings = 1 << 29,

    /// <summary>Two braced leaves on a rail, as wide as a room.</summary>
    BarnDoor = 1 << 30,
}
