using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>A button among the controls that raises no command. Unlike those of menus it never has the focus.</summary>
public sealed class TapButton(Action tapped) : Component, IPointerTarget
{
    public PointerUse Uses => PointerUse.Press;

    public void Clicked(Pointer pointer) => tapped();
}
