using Halyard.Engine.Objects;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map;

/// <summary>A spot of a location that the game asks for by kind, or that the map shows, or both.</summary>
public sealed record MapPlace(PlaceType PlaceType, string Name, Transform PlacePoint, MapIconType IconType = MapIconType.None);
