using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Light;

/// <summary>Adds a light for the menus, so that the hero can be seen in them at any hour and in any corner.</summary>
public interface ILightManager : IBean
{
    void SwitchLight(LightType lightType);
}
