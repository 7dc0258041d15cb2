/*
 * Ties achievement records to their database and adds no members to ContentInfo.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards;

[Database("achievements", "Achievement")]
public sealed class AchievementInfo : ContentInfo;
