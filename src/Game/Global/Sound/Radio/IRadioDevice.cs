namespace Halyard.Game.Global.Sound.Radio;

internal interface IRadioDevice
{
    /// <summary>Tunes in at the position where the station would be by now.</summary>
    void TurnOnNextTrack();

    /// <summary>Called repeatedly while nothing plays.</summary>
    void GoOn();

    /// <summary>Changes the station. False if it has nothing to play.</summary>
    bool TryToSetNewRadioStation(bool nextStation, bool getRandom);

    /// <summary>Saves the position of the current station.</summary>
    void UpdateTimeStorage();

    string GetCurrentStationSprite();

    string GetCurrentStationName();
}
