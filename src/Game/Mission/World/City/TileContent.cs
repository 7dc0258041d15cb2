using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City;

/// <summary>All that lies and stands in one tile.</summary>
public sealed record TileContent(TileGround Ground, Building[] Buildings, Thing[] Things, RoadMark[] Marks);
