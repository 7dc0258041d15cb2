/*
 * Declares a content type with no members beyond those of ContentInfo.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards;

[Database("daily-tasks", "DailyTaskDifficultyContainers")]
public sealed class DailyTaskDifficultyInfo : ContentInfo;
