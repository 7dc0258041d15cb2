namespace Halyard.City.Look.Houses;

/// <summary>
/// A section of a wall's ground floor with one entrance. On a slope each has a floor height of its own, so that its door meets the pavement. Door is
/// the room that has it, or -1.
/// </summary>
internal readonly record struct Frontage(int FirstRoom, int Rooms, float Floor, int Door, bool IsShop);
