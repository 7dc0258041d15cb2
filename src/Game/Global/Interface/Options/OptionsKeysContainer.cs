/*
 * Holds the names under which settings are saved and loaded.
 */
namespace Halyard.Game.Global.Interface.Options;

/// <summary>Keys of the saved settings.</summary>
public static class OptionsKeysContainer
{
    /// <summary>
    /// Values saved under an old string aren't found under a new one, and the setting falls back to
    /// its default. A constant may differ from its string, as CurrentLanguage does.
    /// </summary>
    public const string MasterVolumeKey = "MasterVolume", SoundVolumeKey = "SoundVolume", MusicVolumeKey = "MusicVolume", EffectVolumeKey = "EffectVolume",
        VoicesVolumeKey = "VoicesVolume", RadioVolumeKey = "RadioVolume", CameraSensitivityKey = "CameraSensitivity",
        CurrentLanguage = "LocalizationCurrentLanguage", PlayerName = "PlayerName", AutoUseConsumables = "AutoUseConsumables",
        QualitySettingsIndexKey = "QualitySettingsIndexKey", VehicleControlType = "VehicleControlType",
        IsTankInputsAboutCameraKey = "IsTankInputsAboutCameraKey", UseAimAssist = "UseAimAssist", PersType = "PersType";
}
