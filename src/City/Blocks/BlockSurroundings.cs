using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Constraints shared by all blocks: roads, landmarks with room around them, views of them, the edges of quays, and the sky that aeroplanes need.</summary>
internal sealed record BlockSurroundings(CityPlan Plan, Ground Ground, Area Roads, Area Sites, Area Views, Area Wharves, Area LowSky);
