/*
 * Alternates calls with silences of 15 seconds, using silentUntil as both timer and marker: it is
 * 0 while a call plays.
 */
using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound.Radio;

/// <summary>Radio calls in random order with pauses between them.</summary>
internal sealed class RadioSetDevice(SoundSource source, IReadOnlyList<RadioStationInfo> stations) : RadioDevice(source, stations)
{
    private const float SilenceSeconds = 15;

    /// <summary>Time of the next call.</summary>
    private double silentUntil;

    public override void TurnOnNextTrack() => GoOn();

    public override void GoOn()
    {
        if (Source.Clock.Now < silentUntil) return;
        // With four tracks the draw runs from -1 to 3, so one silence in five is followed by
        // another.
        bool wasSilent = silentUntil > 0, staysSilent = Random.Range(-1, TrackList.Count) < 0;
        silentUntil = 0;
        if (wasSilent && !staysSilent) base.GoOn();
        else silentUntil = Source.Clock.Now + SilenceSeconds;
    }
}
