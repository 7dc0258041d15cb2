using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>The small things of a tile and its lights, ready to be put into the scene once.</summary>
internal sealed record TileThings(CopiesRenderer[] Shown, StreetLight[] Lights);
