using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>A portal from a triangle to one of another tile: an edge with a left and a right end.</summary>
internal readonly record struct TilePortal(int To, Vector3 Left, Vector3 Right, int Next);
