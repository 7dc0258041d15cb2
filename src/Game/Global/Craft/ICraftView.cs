using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Craft;

public interface ICraftView : IView;
