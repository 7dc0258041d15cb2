using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Effects;

/// <summary>Speed lines of a fast flight or fall, from the edges of the screen toward its middle.</summary>
public sealed class UIAirEffect : Visual
{
    private const int Frames = 6, StreaksInFrame = 22;
    private const float Thickest = 0.4f, OpacitySteps = 20;

    /// <summary>Steps by which streaks never fall on each other: the golden ratio, and the root of two.</summary>
    private const float AngleStep = 0.618034f, LengthStep = 0.414214f;

    private int currentIndex;
    private float alpha, animationDelay;
    private double nextFrameTime;

    public float Alpha => alpha;

    public void SetAlpha(float value) => Set(ref alpha, MathF.Round(Math.Clamp(value, 0, 1) * OpacitySteps) / OpacitySteps);

    public void SetNextFrameDelay(float value) => animationDelay = Math.Max(value, 0);

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (alpha == 0) return;

        var middle = size / 2;
        for (int i = currentIndex * StreaksInFrame; i < (currentIndex + 1) * StreaksInFrame; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * AngleStep % 1 * MathF.Tau);
            var way = new Vector2(cosine, sine) * middle;
            float length = i * LengthStep % 1;
            var aside = new Vector2(-way.Y, way.X).Unit() * (3 + 4 * length);
            var outer = middle + way * 1.45f;
            paper.Fill([middle + way * (0.95f - 0.35f * length), outer + aside, outer - aside], Palette.Cloth.Faded(Thickest * alpha));
        }
    }

    protected override void OnFrame()
    {
        if (alpha == 0 || Clock.Now < nextFrameTime) return;
        nextFrameTime = Clock.Now + animationDelay;
        Set(ref currentIndex, (currentIndex + 1) % Frames);
    }
}
