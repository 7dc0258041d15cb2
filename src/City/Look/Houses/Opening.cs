namespace Halyard.City.Look.Houses;

/// <summary>A window in the texture of one room: metres from the room's left edge and from its floor.</summary>
internal readonly record struct Opening(float Left, float Low, float Width, float Height);
