using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

public sealed class NoStore : AbsentView, IIAPView;
