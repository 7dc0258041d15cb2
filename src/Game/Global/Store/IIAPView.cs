using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

public interface IIAPView : IView;
