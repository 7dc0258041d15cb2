/*
 * Extends the yes/no dialog with a sound pause from Open to Close, and hands itself to the
 * receivers once dependencies are resolved.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>The dialog of a mission, which mutes the world.</summary>
public sealed class SceneYesNoView : YesNoView, ISceneYesNoView, ISoundPauseChanger
{
    [Inject] private ISceneYesNoViewReceiver[] receivers = [];
    [Inject] private ISoundManager soundManager = null!;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var receiver in receivers) receiver.SetYesNoView(this);
    }

    public override void Open()
    {
        base.Open();
        soundManager.SetPause(this, true);
    }

    public override void Close()
    {
        // An answer's action runs after this method, so a follow-up question opened by it pauses
        // the sound again.
        base.Close();
        soundManager.SetPause(this, false);
    }
}
