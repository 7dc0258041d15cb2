/*
 * Switches the underwater look, which fades in or out over a second.
 */
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Location.Water;

public interface IUnderwaterVisualEffect : IBean
{
    void ToggleUnderwaterEffect(bool status);
}
