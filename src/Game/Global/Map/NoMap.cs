/*
 * Serves as the map where there is none: it answers that no map exists and ignores what it is
 * told.
 */
using System.Numerics;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Map;

public sealed class NoMap : AbsentView, IMapView, IMapManager
{
    public bool IsHaveMap() => false;

    public void SetMapRotation(float yRotation) { }

    public void SetMapIcon(int id, MapIconType type, Vector3 position, Quaternion rotation) { }

    public void SetCenterTarget(int id) { }
}
