using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Hud;

public interface IDefaultUIController : IBean
{
    void ToggleParachuteButton(bool isShown);

    void ToggleWrapUpParachuteButton(bool isShown);
}
