/*
 * Sets the options screen apart as a view type of its own and adds nothing to IView.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Options;

public interface IOptionsUIView : IView;
