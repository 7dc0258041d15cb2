using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound.Radio;

/// <summary>The radio of the vehicle that the player sits in.</summary>
public interface IRadioManager : IBean
{
    /// <summary>A station plays; the talk of a radio set is no music.</summary>
    bool IsMusicOn { get; }

    void SetActiveRadio(bool status, RadioType type);

    /// <summary>To the next station, or to the same one again.</summary>
    void SwitchStation(bool nextStation);

    /// <summary>Shows the station's picture and name.</summary>
    void FillContentForRadioView(IconVisual radioIcon, Label radioName);

    void FillContentForRadioView(IconVisual radioIcon, Label radioName, out bool isRadioActive);

    /// <summary>What the view shows while the radio is off.</summary>
    string GetDisableRadioName();

    string GetDisableRadioIcon();
}
