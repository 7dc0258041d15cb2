namespace Halyard.Engine.Interface;

/// <summary>Lets keys and gamepads scroll a list that holds nothing to choose.</summary>
public sealed class ScrollKeys : Control
{
    private const float Step = 124;

    private ScrollView? view;

    public override PointerUse Uses => PointerUse.None;

    public override bool Answer(InterfaceKey key)
    {
        if (key is not (InterfaceKey.Up or InterfaceKey.Down)) return false;
        view ??= Object.Get<ScrollView>();
        float to = Math.Clamp(view.Target + (key == InterfaceKey.Down ? Step : -Step), 0, view.MostOffset);
        // At its end the key moves the focus on.
        if (to == view.Target) return false;
        view.GlideTo(to);
        return true;
    }
}
