using Halyard.Game.Common.Events;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Global.Performance;

/// <summary>The quality preset in force: how the picture is drawn, and how much the world keeps alive.</summary>
public interface IQualityManager : IQualityPresets, IEventController<QualityChangeEvent, QualityChangeEventParameters>
{
    /// <summary>Of the presets that this machine may use; see <see cref="IsConfigAvailable"/>.</summary>
    List<string> GetAvailableConfigsLocalizationKeys();

    void SetConfig(int index);

    bool IsEffectOn(PictureEffect effect);

    /// <summary>Whether the preset in force leaves the choice.</summary>
    bool IsEffectAvailable(PictureEffect effect);

    /// <summary>Holds until another preset is chosen.</summary>
    void SwitchEffect(PictureEffect effect, bool isOn);

    float GetMaxFarClipPlane();

    string GetCurrentQualityAnalyticId();

    int GetMaxParkingCarCount();

    int GetMaxMovingCarCount();

    RangedInt GetMaxNpcInCar();

    int GetMaxNpcCount();

    int GetMinGuardCount();

    bool IsConfigAvailable(int index);

    bool IsAnimalsSpawnEnabled();

    bool UseLowWheelUpdateEnabled();

    int GetMaxPseudoActivityWeight();
}
