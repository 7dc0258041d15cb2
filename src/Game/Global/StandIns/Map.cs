using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public interface IMapView : IView;

public interface IMapManager : IBean
{
    bool IsHaveMap();
}

public sealed class NoMap : AbsentView, IMapView, IMapManager
{
    public bool IsHaveMap() => false;
}
