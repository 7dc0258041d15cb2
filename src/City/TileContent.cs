using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Streets;

namespace Halyard.City;

/// <summary>Everything in one tile.</summary>
public sealed record TileContent(TileGround Ground, Building[] Buildings, Thing[] Things, RoadMark[] Marks, WheelTrack[] Tracks);
