/*
 * Lets callers ask for a kind of light, while the implementation ignores the request and leaves
 * the lighting as it is.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public enum LightType { None = 0, Menu = 1, Location = 2 }

public interface ILightManager : IBean
{
    void SwitchLight(LightType type);
}

/// <summary>The sun shines behind menus, too.</summary>
public sealed class SameLightEverywhere : Component, ILightManager
{
    public void SwitchLight(LightType type) { }
}
