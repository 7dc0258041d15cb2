/*
 * Names the casino's menu for callers, whatever view stands behind it.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino;

public interface IGamblesView : IView;
