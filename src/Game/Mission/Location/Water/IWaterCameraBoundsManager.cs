using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Location.Water;

/// <summary>The water of the world as a space that no camera enters by itself.</summary>
public interface IWaterCameraBoundsManager : ICameraBoundsManager;
