using Halyard.Game.Common.Events;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Global.Performance;

/// <summary>The active quality preset, for the renderer and for the size of the simulated world.</summary>
public interface IQualityManager : IQualityPresets, IEventController<QualityChangeEvent, QualityChangeEventParameters>
{
    /// <summary>Text keys of the presets that this machine may use; see <see cref="IsConfigAvailable"/>.</summary>
    List<string> GetAvailableConfigsLocalizationKeys();

    void SetConfig(int index);

    bool IsEffectOn(PictureEffect effect);

    /// <summary>Whether the active preset supports an effect.</summary>
    bool IsEffectAvailable(PictureEffect effect);

    /// <summary>Switches an effect until another preset is chosen.</summary>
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
