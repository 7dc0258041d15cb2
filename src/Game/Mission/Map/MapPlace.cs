using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Map;

/// <summary>A spot of a location that the game asks for by kind.</summary>
public sealed record MapPlace(PlaceType PlaceType, string Name, Transform PlacePoint);
