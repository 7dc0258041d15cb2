using Halyard.Engine.Interface;
using Halyard.Game.Global.Sound.Controls;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>An on-screen button without an input channel, which plays its sound at the touch. Unlike those of menus it never has the focus.</summary>
public sealed class TapButton(Action tapped) : PointerDownSound, IPointerTarget
{
    public void Clicked(Pointer pointer) => tapped();
}
