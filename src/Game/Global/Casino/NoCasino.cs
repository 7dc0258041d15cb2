/*
 * Fills the role of the casino's menu with an absent view.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino;

public sealed class NoCasino : AbsentView, IGamblesView;
