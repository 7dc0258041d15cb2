using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things;

[Database("pickups", "PickupName")]
public sealed class PickupInfo : ContentInfo;
