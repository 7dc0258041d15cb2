using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Services;

/// <summary>
/// The base of screens that an outside service shows over the whole game: meanwhile the game is paused and muted, and only the screen receives input.
/// </summary>
public abstract class ModalScreen : Component, IBean, ITimeScaleChanger, ISoundPauseChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    private double shownAt;

    public bool IsActive() => Object.IsActive;

    protected float SecondsShown => (float)(Clock.UnscaledNow - shownAt);

    protected bool IsOnTop => World.Interface.Focus.Modal?.Object == Object;

    /// <summary>
    /// Whether the back key was pressed, but not in the frame in which the screen appeared: that press was meant for what lies below.
    /// </summary>
    protected bool WasBackPressed => SecondsShown > 0 && IsOnTop && World.Interface.WasPressed(InterfaceKey.Back);

    protected static SceneObject AddCover(SceneObject canvas, string name)
    {
        var cover = canvas.AddBackdrop(name, BackdropKind.Veil, thickness: 1).Fill().Object;
        cover.IsActive = false;
        cover.Add(new FocusScope { IsModal = true });
        return cover;
    }

    protected void SetShown(bool isShown)
    {
        Object.IsActive = Object.Get<FocusScope>().IsOpen = isShown;
        soundManager.SetPause(this, isShown);
        if (!isShown)
        {
            timeScaleManager.Resume(this);
            return;
        }
        shownAt = Clock.UnscaledNow;
        Object.Get<Rectangle>().ToFront();
        timeScaleManager.Pause(this);
    }
}
