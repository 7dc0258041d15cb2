using Halyard.Game.Common.Shapes;
using Halyard.Game.Mission.Location.Placed;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>A box that the camera may not enter. A location lists them in a <see cref="SectorHelper{T}"/>.</summary>
public sealed class CameraBounds : SpatialBounds;
