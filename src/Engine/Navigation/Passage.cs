using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>A way out of a triangle to one of another tile or floor: through an edge with a left and a right end, or by a link.</summary>
internal readonly record struct Passage(int To, Vector3 Left, Vector3 Right, int Next, NavigationLink? Link = null);
