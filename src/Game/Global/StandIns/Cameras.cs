using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public interface IUICameraManager : IBean
{
    void SetMenuCameraState(bool isOn);
}

public interface ICameraManager : IBean
{
    void SetCameraState(bool isOn);
}

public enum LightType { None = 0, Menu = 1, Location = 2 }

public interface ILightManager : IBean
{
    void SwitchLight(LightType type);
}

/// <summary>One camera and one light serve the street and the menu.</summary>
public sealed class SameViewEverywhere : Component, IUICameraManager, ICameraManager, ILightManager
{
    public void SetMenuCameraState(bool isOn) { }

    public void SetCameraState(bool isOn) { }

    public void SwitchLight(LightType type) { }
}
