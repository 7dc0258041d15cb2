using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <param name="FOVMultiplierPerSpeedCurve">Factor of the view's height, by metres a second.</param>
/// <param name="FOVLerpRate">How fast it follows, a second.</param>
public sealed record CameraFovControllerSettings(Curve FOVMultiplierPerSpeedCurve, float FOVLerpRate = 10);
