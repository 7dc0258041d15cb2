using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// Loops of the same bars that start at once, so that they can cross-fade at any moment. They resume where they were stopped. Their sound category has room for
/// two pieces, since the last one is let go only after the next has begun.
/// </summary>
internal sealed class LayeredMusic(ISoundManager soundManager, params string[] layers)
{
    private readonly int[] playbacks = [.. layers.Select(_ => -1)];
    private float place;

    /// <summary>A layer that plays, if any does: the first may have found no room.</summary>
    private int? Playing
    {
        get
        {
            foreach (int playback in playbacks)
                if (soundManager.IsPlaying(playback)) return playback;
            return null;
        }
    }

    public void Start()
    {
        if (Playing != null) return;
        for (int i = 0; i < layers.Length; i++)
        {
            playbacks[i] = soundManager.Play(layers[i], 0);
            soundManager.SetPlayTime(playbacks[i], place);
        }
    }

    public void SetVolumes(params ReadOnlySpan<float> volumes)
    {
        for (int i = 0; i < playbacks.Length; i++) soundManager.SetVolume(playbacks[i], volumes[i]);
    }

    public void Stop()
    {
        if (Playing is not { } playing) return;
        place = soundManager.GetPlayTime(playing);
        foreach (int playback in playbacks) soundManager.Stop(playback);
    }
}
