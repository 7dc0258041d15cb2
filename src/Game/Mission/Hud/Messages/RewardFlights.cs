/*
 * Flies queued reward icons to their targets on the HUD, one at a time. Add only enqueues; OnFrame
 * advances the time of the flight at the head, which Paint peeks at and draws. On arrival OnFrame
 * dequeues it and plays its sound, and the next one starts from zero.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Hud.Messages;

/// <summary>Animates icons of rewards, one after another, to their place on the HUD.</summary>
public sealed class RewardFlights : Visual, IBean
{
    /// <param name="From">On the canvas. The screen that showed the reward may be gone before its turn comes.</param>
    private readonly record struct RewardVisualization(string Icon, Vector2 From, float Size, Rectangle To, string Sound);

    private static readonly Curve Way = Curve.Ease(0, 0, 0.6f, 1);

    private readonly Queue<RewardVisualization> rewardVisualizations = new();

    [Inject] private ISoundManager soundManager = null!;

    private float time;

    /// <summary>
    /// The start is fixed here as a point, but the target stays a rectangle whose middle is read at
    /// each painting.
    /// </summary>
    public void Add(string icon, Rectangle from, Rectangle to, string sound)
        => rewardVisualizations.Enqueue(new(icon, from.Middle, Math.Min(from.Width, from.Height), to, sound));

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (!rewardVisualizations.TryPeek(out var flight)) return;
        var at = Vector2.Lerp(flight.From, flight.To.Middle, Way[time]);
        // Paper counts y downward, so at height 1080 a y of 1000 becomes 80. A size of 64 shrinks
        // to 16.
        paper.Prize(flight.Icon, new(at.X, size.Y - at.Y), float.Lerp(flight.Size, flight.Size / 4, Way[time]), hem: Metrics.Hem);
    }

    protected override void OnFrame()
    {
        if (rewardVisualizations.Count == 0) return;

        Repaint();
        time += Clock.Delta;
        if (time < Way.EndTime) return;
        time = 0;
        soundManager.Play(rewardVisualizations.Dequeue().Sound, 0);
    }
}
