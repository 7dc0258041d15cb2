/*
 * Names the statistics screen as a view, adding nothing to IView.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Statistics;

public interface IGameStatisticsView : IView;
