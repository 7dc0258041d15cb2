using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>The bar of a notice on the strip, such as an enemy's health.</summary>
public sealed class StripBar : Visual
{
    /// <summary>Steps of the bar; finer ones would only cost pictures.</summary>
    private const float Steps = 200;

    private float share;
    private Colour colour;

    public void Show(NotificationSlider slider)
    {
        Object.IsActive = slider.Enabled;
        Set(ref share, slider.MaxValue > 0 ? MathF.Ceiling(Math.Clamp(slider.Value / slider.MaxValue, 0, 1) * Steps) / Steps : 0);
        Set(ref colour, slider.SliderColor);
    }

    public override void Paint(IPaper paper, Vector2 size) => paper.HemmedBar(new(2), size - new Vector2(4), share, colour);
}
