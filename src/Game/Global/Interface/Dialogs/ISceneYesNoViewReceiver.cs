using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A global service that asks questions through the dialog of the current mission.</summary>
public interface ISceneYesNoViewReceiver : IBean
{
    void SetYesNoView(ISceneYesNoView yesNoView);
}
