using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound.Controls;

/// <summary>Plays a sound as soon as a finger or the mouse is pressed on something.</summary>
public class PointerDownSound : Component, IPointerTarget
{
    private ISoundManager? soundManager;

    public string Sound { get; init; } = SoundType.ButtonClick;

    public PointerUse Uses => PointerUse.Press;

    public void Pressed(Pointer pointer) => soundManager?.PlayOneShotUI(Sound);

    protected override void OnStart() => soundManager = GlobalContext.Instance.GetBean<ISoundManager>();
}
