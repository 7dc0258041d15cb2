using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>The music of the menus. It plays on while a place is loaded, fades there, and goes on next time where it has stopped.</summary>
[Singleton]
public sealed class MenuMusic : Component, IBean
{
    /// <summary>Seconds.</summary>
    private const float FadeTime = 1.5f;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IMenuToolbarView toolbar = null!;
    [Inject] private ILoadingUIController loading = null!;
    private int playback = -1, fading = -1;
    private float place;

    protected override void OnFrame()
    {
        bool isPlaying = soundManager.IsPlaying(playback), isWanted = loading.IsOpened || toolbar.IsActive();
        if (isPlaying) place = soundManager.GetPlayTime(playback);
        if (isPlaying == isWanted) return;
        if (isWanted)
        {
            // Whoever comes back at once would hear it twice.
            if (soundManager.IsPlaying(fading)) place = soundManager.GetPlayTime(fading);
            soundManager.Stop(fading);
            playback = soundManager.Play(SoundType.MenuMusic, 0);
            soundManager.SetPlayTime(playback, place);
        }
        else
        {
            soundManager.CrossfadeTo(playback, "", FadeTime);
            (fading, playback) = (playback, -1);
        }
    }
}
