/*
 * Draws weapon heat as an arc of short strokes and fades it out after cooling. SetWeaponHeat
 * stores the clamped state and notes the moment the heat reaches zero; OnFrame turns the time
 * since then into the opacity of the group, and Paint draws from the stored state. Normal and
 * Overclock split the arc at the border, and both Paint and other readers can use them.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>The heat gauge of a weapon: an arc beside the crosshair, whose upper part is the overclock. It fades when the weapon is cold.</summary>
public sealed class HeatProgress : Visual, IBean
{
    private const float HeatHideTime = 1, HeatProgressAngle = 120;
    private const string OverHeatMsg = "Overheat";
    private const float Radius = 62, Thickness = 6, DegreesPerStroke = 10;

    [Inject] private ILocalizationManager localizationManager = null!;

    private Group group = null!;
    private float weaponHeatValue, border;
    /// <summary>
    /// Minus infinity means cooled down long ago, so a gauge that was never heated starts fully
    /// faded.
    /// </summary>
    private double weaponCoolOfTime = double.NegativeInfinity;
    private bool overHeated;
    /// <summary>
    /// The overheat message is translated once, when overheating begins, and reused until it begins
    /// again.
    /// </summary>
    private string text = "", overHeatText = "";

    /// <summary>The section below the overclock border.</summary>
    public HeatPart Normal => new(border * HeatProgressAngle, Numbers.InverseLerp(0, border, weaponHeatValue));

    /// <summary>
    /// With border 0.75 and heat 0.9 this section is 30 degrees long and filled to 0.15 / 0.25 =
    /// 0.6, which is 18 degrees.
    /// </summary>
    public HeatPart Overclock => new((1 - border) * HeatProgressAngle, Numbers.InverseLerp(border, 1, weaponHeatValue));

    public float Visibility => group.Opacity;

    public static HeatProgress AddTo(SceneObject parent)
    {
        var thing = parent.AddArea("Heat").Fill().Object;
        return thing.Add(new HeatProgress { group = thing.Add(new Group { Opacity = 0 }) });
    }

    public void SetWeaponHeat(float value, float overclockBorder, bool isOverHeated, string overclockText)
    {
        // This line and the next compare with the previous state, so they must run before the Set
        // calls. Repeated zeros therefore do not restart the fade.
        if (isOverHeated && !overHeated) overHeatText = localizationManager.Translate(OverHeatMsg);
        if (value <= 0 && weaponHeatValue > 0) weaponCoolOfTime = Clock.Now;
        Set(ref border, Math.Clamp(overclockBorder, 0, 1));
        Set(ref weaponHeatValue, Math.Clamp(value, 0, 1));
        Set(ref overHeated, isOverHeated);
        // Up to the border there is no text, even when overheated.
        Set(ref text, value <= overclockBorder ? "" : isOverHeated ? overHeatText : overclockText);
    }

    /// <summary>
    /// A border of 0 keeps the gauge invisible whatever the value. OnFrame calls this too, so a
    /// value from another caller lasts only until then.
    /// </summary>
    public void SetWeaponHeatVisible(float value) => group.Opacity = border > 0 ? value : 0;

    public override void Paint(IPaper paper, Vector2 size)
    {
        const float start = -HeatProgressAngle / 2;
        var (middle, hot) = (size / 2, overHeated ? Palette.Red : Palette.Amber);

        // The hero stands to the left of the crosshair in every language.
        paper.EnterUnmirrored(size.X);
        // Later arcs cover earlier ones: first the wider dark backing, then the empty overclock
        // section, then the two fillings.
        Arc(paper, middle, start, HeatProgressAngle, Palette.Ink.Faded(0.8f), Thickness + 2 * Metrics.Hem);
        Arc(paper, middle, start + Normal.Angle, Overclock.Angle, Palette.Ink.Toward(hot, 0.4f), Thickness);
        Arc(paper, middle, start, Normal.Angle * Normal.Heat, overHeated ? hot : Palette.Cloth, Thickness);
        Arc(paper, middle, start + Normal.Angle, Overclock.Angle * Overclock.Heat, hot, Thickness);
        paper.TextOnDark(text, Letters.Small, middle + new Vector2(Radius + 14, 0), overHeated ? Palette.RedPale : Palette.AmberPale, World.Interface.Letters);
        paper.Leave();
    }

    /// <summary>
    /// Opaque while there is any heat. At 0.25 after cooling the opacity is 0.75, and from
    /// HeatHideTime on it is 0.
    /// </summary>
    protected override void OnFrame()
        => SetWeaponHeatVisible(weaponHeatValue > 0 ? 1 : 1 - (float)Math.Min((Clock.Now - weaponCoolOfTime) / HeatHideTime, 1));

    /// <param name="from">Degrees upward from the right.</param>
    private static void Arc(IPaper paper, Vector2 middle, float from, float degrees, Colour colour, float width)
    {
        // The last stroke is cut to fit: 18 degrees become strokes of 10 and 8. Zero degrees draw
        // nothing.
        for (float done = 0; done < degrees; done += DegreesPerStroke)
            paper.Line(At(from + done), At(from + Math.Min(done + DegreesPerStroke, degrees)), colour, width);

        // CosPi and SinPi take half turns, hence the division by 180. The sine is negated because
        // y grows downward on the paper.
        Vector2 At(float angle) => middle + new Vector2(float.CosPi(angle / 180), -float.SinPi(angle / 180)) * Radius;
    }
}

/// <summary>A section of the gauge: its length in degrees, and the filled fraction.</summary>
public readonly record struct HeatPart(float Angle, float Heat);
