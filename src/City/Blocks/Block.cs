using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Land between streets, with one use.</summary>
public sealed record Block(Area Area, string Quarter, BlockKind Kind, string Name)
{
    /// <summary>The same number as long as the block stays where it is.</summary>
    public int Seed => (int)Area.Centre.X / 4 * 7919 + (int)Area.Centre.Y / 4;
}
