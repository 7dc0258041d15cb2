/*
 * Sets a mission's dialog apart by type; adds no members.
 */
namespace Halyard.Game.Global.Interface.Dialogs;

public interface ISceneYesNoView : IYesNoView;
