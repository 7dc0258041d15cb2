/*
 * Mutes the world's sound while the black screen is open. It passes itself to the sound manager as
 * the one asking for the pause, so each open needs its matching close.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Dialogs;

public sealed class BlackScreenUIController : BaseUIController, IBlackScreenUIController, ISoundPauseChanger
{
    [Inject] private ISoundManager soundManager = null!;

    public override void OnOpen()
    {
        base.OnOpen();
        soundManager.SetPause(this, true);
    }

    public override void OnClose()
    {
        base.OnClose();
        soundManager.SetPause(this, false);
    }
}
