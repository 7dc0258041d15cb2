using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>A city block: land between streets with one use.</summary>
public sealed record Block(Area Area, string Quarter, BlockKind Kind, string Name)
{
    /// <summary>Whether its open ground is a yard of concrete.</summary>
    internal bool IsConcrete => GroundCover.Of(Kind.Form).Surface == Surfaces.Hardstanding;

    /// <summary>Whether its open ground is laid with stone or concrete.</summary>
    internal bool IsPaved => GroundCover.Of(Kind.Form).Surface is not (Surfaces.Grass or Surfaces.Earth);

    /// <summary>Random seed of the block, which stays the same as long as the block does not move.</summary>
    public int Seed => (int)Area.Centre.X / 4 * 7919 + (int)Area.Centre.Y / 4;
}
