using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Map;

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
