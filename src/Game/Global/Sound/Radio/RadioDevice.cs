/*
 * Plays the tracks of one station at a time on a shared source and keeps a timer for each station.
 * TryToSetNewRadioStation must fill TrackList before TurnOnNextTrack or GoOn picks from it.
 * UpdateTimeStorage has to run before the station changes, since it writes to the entry of the
 * current one.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound.Radio;

/// <summary>Music stations that play on while nobody listens.</summary>
internal class RadioDevice(SoundSource source, IReadOnlyList<RadioStationInfo> stations) : IRadioDevice
{
    private readonly TrackTimer[] timers = new TrackTimer[stations.Count];
    private int currentStation, currentTrack;

    protected SoundSource Source => source;
    protected RandomSource Random => source.World.RandomFor("Sound");
    protected List<SoundClip> TrackList { get; } = [];

    public bool TryToSetNewRadioStation(bool nextStation, bool getRandom)
    {
        TrackList.Clear();
        if (stations.Count == 0) return false;
        if (getRandom) currentStation = Random.Range(0, stations.Count);
        currentStation = (currentStation + (nextStation ? 1 : 0)) % stations.Count;
        stations[currentStation].FillAudioList(TrackList, source.World.Sound.Library);
        return TrackList.Count > 0;
    }

    public void UpdateTimeStorage()
    {
        if (stations.Count > 0) timers[currentStation] = new(currentTrack, source.Seconds, source.Clock.Now);
    }

    public string GetCurrentStationSprite() => stations.Count > 0 ? stations[currentStation].LogoSprite : "";

    public string GetCurrentStationName() => stations.Count > 0 ? stations[currentStation].GetName() : "";

    public virtual void TurnOnNextTrack()
    {
        var timer = timers[currentStation];
        // A track left at second 50 at time 100 is at second 80 when the player returns at time
        // 130. If it lasts only 70 seconds, another track begins at a random place instead.
        double place = timer.TrackProgress + source.Clock.Now - timer.LastListeningTime;
        currentTrack = timer.LastTrackNumber;
        if (place >= TrackList[currentTrack].Seconds)
        {
            ChooseOther();
            place = Random.Next() * TrackList[currentTrack].Seconds;
        }
        Begin(TrackList[currentTrack], place);
    }

    public virtual void GoOn()
    {
        ChooseOther();
        Begin(TrackList[currentTrack], 0);
    }

    private void Begin(SoundClip track, double place)
    {
        source.Stop();
        source.Clip = track;
        source.Seconds = place;
        source.Play();
    }

    /// <summary>Draws a track, but never the last one again.</summary>
    private void ChooseOther()
    {
        int next = Random.Range(0, TrackList.Count);
        // A lone track gives (0 + 1) % 1 = 0 and so repeats.
        currentTrack = next == currentTrack ? (next + 1) % TrackList.Count : next;
    }
}
