using Halyard.Game.Content;

namespace Halyard.Game.Mission.Crowd;

[Database("pedestrian-animations", "PedestrianAnimationSet")]
public sealed class PedestrianAnimationSetInfo : ContentInfo;
