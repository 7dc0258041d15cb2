using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Pools;

/// <summary>Number of instances to create before the game starts.</summary>
public readonly record struct PreinitInfo(Template Prefab, int Count);
