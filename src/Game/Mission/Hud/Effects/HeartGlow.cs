using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Effects;

/// <summary>Lets both sides of the screen glow with each heartbeat while the hero has little health left. Robots have no heart.</summary>
public sealed class HeartGlow : Visual, IBean
{
    private const float Width = 420, Steps = 30;

    /// <summary>Opacity over the seconds of the two blows of a heartbeat, which is as long as its sound.</summary>
    private static readonly Curve Beat = Curve.Lines((0, 0.12f), (0.06f, 0.5f), (0.24f, 0.2f), (0.31f, 0.42f), (0.7f, 0.12f), (0.92f, 0.12f));

    [Inject] private IPlayerManager playerManager = null!;

    private double? lowSince;
    private float opacity;

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (opacity == 0) return;
        var (spot, colour) = (new Vector2(Width, size.Y * 1.5f), Palette.Red.Faded(opacity));
        paper.Image(BloodEmitter.Glow, new(-Width / 2, -size.Y / 4), spot, colour);
        paper.Image(BloodEmitter.Glow, new(size.X - Width / 2, -size.Y / 4), spot, colour);
    }

    protected override void OnFrame()
    {
        float share = playerManager.GetHealthShare();
        if (share is <= 0 or >= VitalDisplay.LowShare || playerManager.IsPlayerTransformer()) lowSince = null;
        else lowSince ??= Clock.Now;
        Set(ref opacity, lowSince is { } start ? MathF.Round(Beat[(float)((Clock.Now - start) % Beat.EndTime)] * Steps) / Steps : 0);
    }
}
