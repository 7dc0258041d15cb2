/*
 * Ties the login-rewards content to a record type that adds no fields of its own.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards;

[Database("login-rewards", "RewardWeekNames")]
public sealed class RewardPeriod : ContentInfo;
