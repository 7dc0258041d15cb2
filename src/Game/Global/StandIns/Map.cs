using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public interface IMapView : IView;

public interface IMapManager : IBean
{
    bool IsHaveMap();

    /// <summary>Turns the map with the view, in degrees.</summary>
    void SetMapRotation(float yRotation);
}

public sealed class NoMap : AbsentView, IMapView, IMapManager
{
    public bool IsHaveMap() => false;

    public void SetMapRotation(float yRotation) { }
}
