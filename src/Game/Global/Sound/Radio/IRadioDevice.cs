namespace Halyard.Game.Global.Sound.Radio;

internal interface IRadioDevice
{
    /// <summary>Goes on where the station would be by now.</summary>
    void TurnOnNextTrack();

    /// <summary>Called again and again while nothing plays.</summary>
    void GoOn();

    /// <summary>False if the station has nothing to play.</summary>
    bool TryToSetNewRadioStation(bool nextStation, bool getRandom);

    /// <summary>Remembers where the current station is.</summary>
    void UpdateTimeStorage();

    string GetCurrentStationSprite();

    string GetCurrentStationName();
}
