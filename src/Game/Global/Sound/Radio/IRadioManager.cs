using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound.Radio;

/// <summary>The radio of the player's vehicle.</summary>
public interface IRadioManager : IBean
{
    /// <summary>Whether a music station plays; radio calls don't count.</summary>
    bool IsMusicOn { get; }

    /// <summary>Game time at which the player last turned to another station.</summary>
    double LastChoice { get; }

    /// <summary>Volume of the music stations as a share, which other music takes for a while. Radio calls keep theirs.</summary>
    void SetMusicShare(float share);

    /// <summary>Sets the vehicle's speed in metres a second: the faster it drives, the louder its driver turns the music.</summary>
    void SetSpeed(float speed);

    void SetActiveRadio(bool status, RadioType type);

    /// <summary>Selects the next station, or restarts the same one.</summary>
    void SwitchStation(bool nextStation);

    /// <summary>Shows the station's icon and name.</summary>
    void FillContentForRadioView(IconVisual radioIcon, Label radioName);

    void FillContentForRadioView(IconVisual radioIcon, Label radioName, out bool isRadioActive);

    /// <summary>The text of the display while the radio is off.</summary>
    string GetDisableRadioName();

    string GetDisableRadioIcon();
}
