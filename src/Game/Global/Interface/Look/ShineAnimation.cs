using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Moves the band of light on the same object along a curve, over and over, also in a pause.</summary>
public sealed class ShineAnimation : Component
{
    private UIColorShine? shine;
    private float t;

    /// <summary>Position by seconds: a quick pass, then a rest.</summary>
    public Curve AnimCurve { get; init; } = Curve.Lines((0, -0.3f), (0.9f, 1.3f), (3, 1.3f));

    public float Speed { get; init; } = 1;

    protected override void OnEnable() => (t, shine) = (0, Object.Find<UIColorShine>());

    protected override void OnFrame()
    {
        t = (t + Speed * Clock.UnscaledDelta) % AnimCurve.EndTime;
        if (shine != null) shine.ShinePosition = AnimCurve[t];
    }
}
