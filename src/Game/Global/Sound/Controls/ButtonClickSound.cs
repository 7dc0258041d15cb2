/*
 * Subscribes once, at start, to the control on its own object, and plays a one-shot interface
 * sound for each change or use. The value handed over by a toggle or stepper is dropped.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound.Controls;

/// <summary>Plays the sound of the button, switch or stepper beside it.</summary>
public sealed class ButtonClickSound : Component
{
    private ISoundManager soundManager = null!;

    /// <summary>
    /// Read at each playback, so a change takes effect with the next click.
    /// </summary>
    public string Sound { get; set; } = SoundType.ButtonClick;

    protected override void OnStart()
    {
        soundManager = GlobalContext.Instance.GetBean<ISoundManager>();
        switch (Object.Get<Control>())
        {
            case Toggle toggle: toggle.Changed += _ => Play(); break;
            case Stepper stepper: stepper.Changed += _ => Play(); break;
            case PushButton button: button.Used += Play; break;
        }
    }

    private void Play() => soundManager.PlayOneShotUI(Sound);
}
