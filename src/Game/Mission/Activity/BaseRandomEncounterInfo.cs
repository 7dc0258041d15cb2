/*
 * A content entry for encounters that adds nothing to ContentInfo.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Activity;

[Database("encounters", "RandomEncounter")]
public sealed class BaseRandomEncounterInfo : ContentInfo;
