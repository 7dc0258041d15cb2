using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Map;

public interface IMapView : IView;
