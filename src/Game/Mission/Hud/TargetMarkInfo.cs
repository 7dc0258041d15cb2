/*
 * Ties the "target-marks" database to a type that adds no members to ContentInfo.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Hud;

[Database("target-marks", "TargetMarkNames")]
public sealed class TargetMarkInfo : ContentInfo;
