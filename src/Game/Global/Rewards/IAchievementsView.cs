/*
 * Gives the achievements screen a view type of its own, without adding members to IView.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rewards;

public interface IAchievementsView : IView;
