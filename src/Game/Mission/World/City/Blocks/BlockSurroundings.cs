using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>What every block has to mind: roads, landmarks with room around them, the edges of quays, and the sky that aeroplanes need.</summary>
internal sealed record BlockSurroundings(CityPlan Plan, Ground Ground, Area Roads, Area Sites, Area Wharves, Area LowSky);
