using Halyard.Game.Content;

namespace Halyard.Game.Mission.Police;

[Database("police-sets", "CopAlarmLevel")]
public sealed class CopSpawnSetInfo : ContentInfo;
