using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Map;

/// <summary>The map screen.</summary>
public interface IMapView : IView
{
    /// <summary>Whether a map exists; false until a location is loaded.</summary>
    bool HasMap { get; }
}
