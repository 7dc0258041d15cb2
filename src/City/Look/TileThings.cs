using Halyard.Engine.Picture;

namespace Halyard.City.Look;

/// <summary>The small things of a tile and its lights, ready to be added to the scene once.</summary>
public sealed record TileThings(CopiesRenderer[] Shown, StreetLight[] Lights);
