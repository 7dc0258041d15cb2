using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public enum GameStatisticsType { FullSkill = 201, SpendSP = 708 }

public interface IGameStatisticsManager : IBean
{
    void SendSimpleEvent(GameStatisticsType type, int count);
}

public interface IGameStatisticsView : IView;

public sealed class NoStatistics : Component, IGameStatisticsManager
{
    public void SendSimpleEvent(GameStatisticsType type, int count) { }
}

public sealed class NoStatisticsScreen : AbsentView, IGameStatisticsView;
