using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public enum MapIconType { PlayerIcon = 10 }

public interface IMapView : IView;

public interface IMapManager : IBean
{
    bool IsHaveMap();

    /// <summary>Turns the map with the view, in degrees.</summary>
    void SetMapRotation(float yRotation);

    /// <summary>Places the sign of a thing, or moves it.</summary>
    void SetMapIcon(int id, MapIconType type, Vector3 position, Quaternion rotation);

    /// <summary>The map follows this thing.</summary>
    void SetCenterTarget(int id);
}

public sealed class NoMap : AbsentView, IMapView, IMapManager
{
    public bool IsHaveMap() => false;

    public void SetMapRotation(float yRotation) { }

    public void SetMapIcon(int id, MapIconType type, Vector3 position, Quaternion rotation) { }

    public void SetCenterTarget(int id) { }
}
