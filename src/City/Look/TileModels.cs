using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>The detailed models and colliders of a tile.</summary>
public sealed record TileModels(
    Model Ground, Model Houses, SolidMesh? SolidGround, SolidMesh? SolidHouses, SolidMesh? Furniture, SolidMesh? Posts, TileThings Things);
