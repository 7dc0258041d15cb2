/*
 * Fills the place of the statistics screen with an AbsentView.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public interface IGameStatisticsView : IView;

public sealed class NoStatisticsScreen : AbsentView, IGameStatisticsView;
