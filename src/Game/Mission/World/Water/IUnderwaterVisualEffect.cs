using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.World.Water;

public interface IUnderwaterVisualEffect : IBean
{
    void ToggleUnderwaterEffect(bool status);
}
