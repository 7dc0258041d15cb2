/*
 * Gives the black screen's controller a type of its own for injection.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

public interface IBlackScreenUIController : IUIController;
