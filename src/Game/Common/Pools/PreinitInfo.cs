using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Pools;

/// <summary>Copies to make before the game begins.</summary>
public readonly record struct PreinitInfo(Template Prefab, int Count);
