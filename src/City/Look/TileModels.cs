using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>A tile as one sees and feels it when one is near.</summary>
public sealed record TileModels(
    Model Ground, Model Houses, SolidMesh? SolidGround, SolidMesh? SolidHouses, SolidMesh? Furniture, SolidMesh? Posts, TileThings Things);
