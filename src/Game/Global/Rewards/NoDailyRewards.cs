/*
 * Fills the role of the login rewards view with nothing but what AbsentView provides.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rewards;

public sealed class NoDailyRewards : AbsentView, IDailyRewardView;
