using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound.Controls;

/// <summary>Lets the button beside it be heard.</summary>
public sealed class ButtonClickSound : Component
{
    private ISoundManager soundManager = null!;

    public string Sound { get; set; } = SoundType.ButtonClick;

    protected override void OnStart()
    {
        soundManager = GlobalContext.Instance.GetBean<ISoundManager>();
        Object.Get<PushButton>().Used += () => soundManager.PlayOneShotUI(Sound);
    }
}
