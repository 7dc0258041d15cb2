using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Job;

/// <summary>Shows the distance to a followed vehicle between too near and too far. Its icon turns red toward either end.</summary>
public sealed class UICarQuestDistanceView : Visual
{
    private const float Length = 236, Steps = 200;

    /// <summary>Colour of the handle by its distance from the middle of the range: 1 is fine, 0 is about to fail.</summary>
    private static readonly Curve HandlerColorCurve = Curve.Lines((-0.45f, 0), (-0.25f, 1), (0.25f, 1), (0.45f, 0));

    private float share;
    private bool isFarGood;

    public Colour HandlerColor => Palette.Red.Toward(Palette.Cloth, HandlerColorCurve[isFarGood ? MathF.Min(share - 0.5f, 0) : share - 0.5f]);

    public void SetDistanceSlider(float maxDistance, float minDistance, float currentDistance, bool isFarGood = false)
    {
        Object.IsActive = true;
        Set(ref this.isFarGood, isFarGood);
        Set(ref share, MathF.Round(Numbers.InverseLerp(minDistance, maxDistance, currentDistance) * Steps) / Steps);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float y = size.Y / 2;
        paper.HemmedBar(new(2, y - 4), new(Length, 8), 1, Palette.Red);
        if (isFarGood) paper.Plate(new(2 + Length * 0.85f, y - 4), new(Length * 0.15f, 8), Palette.Teal, cut: 1);
        paper.Plate(new(2 + Length * 0.15f, y - 4), new(Length * 0.7f, 8), Palette.InkQuiet, cut: 1);
        paper.Icon("car", new(2 + Length * share, y), 36, HandlerColor, Metrics.Hem);
    }
}
