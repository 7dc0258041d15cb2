using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>The detailed models and colliders of a tile. Cloth is all that hangs or juts out from its houses, and ledges are what of that bears people.</summary>
public sealed record TileModels(
    Model Ground, Model Houses, Model Cloth, SolidMesh? SolidGround, SolidMesh? SolidHouses, SolidMesh? SolidCloth, SolidMesh? Ledges, SolidMesh? Furniture,
    SolidMesh? Posts, TileThings Things);
