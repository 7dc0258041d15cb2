using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>The detailed models and colliders of a tile. Cloth is what hangs from its houses.</summary>
public sealed record TileModels(
    Model Ground, Model Houses, Model Cloth, SolidMesh? SolidGround, SolidMesh? SolidHouses, SolidMesh? SolidCloth, SolidMesh? Furniture, SolidMesh? Posts,
    TileThings Things);
