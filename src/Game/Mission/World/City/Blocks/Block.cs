using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>Land between streets, with one use.</summary>
public sealed record Block(Area Area, string Quarter, BlockKind Kind, string Name);
