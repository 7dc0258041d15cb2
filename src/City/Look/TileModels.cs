using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>The detailed models and colliders of a tile. Cloth is all that hangs or juts out from its houses, and ledges are what of that bears people.</summary>
/// <param name="Protrusions">What stands out from the walls of its houses.</param>
public sealed record TileModels(
    Model Ground, Model Houses, Model Cloth, SolidMesh? SolidGround, SolidMesh? SolidHouses, SolidMesh? SolidCloth, SolidMesh? Ledges, SolidMesh? Furniture,
    SolidMesh? Posts, Protrusion[] Protrusions, TileThings Things);
