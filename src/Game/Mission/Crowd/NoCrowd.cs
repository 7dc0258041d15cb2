using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Crowd;

public sealed class NoCrowd : EmptyIdOwner, IPedestrianManager;
