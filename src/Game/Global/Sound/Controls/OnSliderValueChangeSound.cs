/*
 * Ticks whenever the slider on the same object reports a new value. The subscription is taken in
 * OnEnable and given back in OnDisable, so both must refer to the same slider.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound.Controls;

/// <summary>Plays ticks while the slider beside it is moved.</summary>
public sealed class OnSliderValueChangeSound : Component
{
    /// <summary>
    /// Null until OnStart has run; changes before that stay silent.
    /// </summary>
    private ISoundManager? soundManager;
    private Slider slider = null!;

    public string Sound { get; init; } = SoundType.SliderTick;

    protected override void OnStart() => soundManager = GlobalContext.Instance.GetBean<ISoundManager>();

    protected override void OnEnable()
    {
        slider = Object.Get<Slider>();
        slider.Changed += Play;
    }

    protected override void OnDisable() => slider.Changed -= Play;

    private void Play(float value) => soundManager?.Play(Sound, 0);
}
