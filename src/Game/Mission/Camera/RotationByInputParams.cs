using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera;

/// <summary>Settings for orbiting with the look input.</summary>
/// <param name="XSpeed">Speed up and down, by the size of the command; multiplied by <paramref name="SpeedMult"/> it is in radians a second.</param>
/// <param name="YSpeed">The same sideways.</param>
/// <param name="SpeedMult">Factor of both.</param>
/// <param name="YLimitMax">Farthest down, in degrees.</param>
/// <param name="YLimitMin">Farthest up.</param>
/// <param name="XLimitMax">Farthest to the right of where the target looks, for cameras that are bound to it.</param>
/// <param name="XLimitMin">Farthest to the left.</param>
public sealed record RotationByInputParams(Curve XSpeed, Curve YSpeed, float SpeedMult, float YLimitMax, float YLimitMin,
    float XLimitMax = 360, float XLimitMin = -360);
