using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A service of the whole game that asks through the dialog of the current mission.</summary>
public interface ISceneYesNoViewReceiver : IBean
{
    void SetYesNoView(ISceneYesNoView yesNoView);
}
