/*
 * Shows a rope shot as a sequence of timed states and tells the caller when the rope is taut. A
 * shot stores the palm, the target point and a callback, has the points maker build the spiral,
 * and enters Increasing. OnStep then moves on to Straightening, and from there to Holding for a
 * fly shot or Decreasing for a drag. OnLateFrame only reads that state and rebuilds the line's
 * points from it. A held rope stays until Disable or another shot.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>
/// Draws the rope between the hero's palm and its end: it winds its way there, is pulled tight, and then holds, or comes back with its catch.
/// </summary>
public sealed class RopeVisualController : Component
{
    private enum RopeState { Disabled, Increasing, Decreasing, Holding, Straightening }

    private const float IncreasingTime = 0.2f, StraighteningTime = 0.1f;

    /// <summary>Thickness in metres, and its growth per metre of distance: else it would be too thin to see.</summary>
    private const float Thickness = 0.06f, ThickerFarOff = 0.03f;

    /// <summary>
    /// One turn takes ten points of 0.1 metres, thus one metre of rope, and only the first 20
    /// metres are wound. The spiral starts with a radius of about 0.005 metres per wound metre: 0.1
    /// for 20 metres, but 0.025 for 5.
    /// </summary>
    private readonly RopePointsMaker maker = new(phiSpeed: MathF.Tau / 10, maxR: 0.1f, maxL: 20, dz: 0.1f);
    private readonly List<Vector3> shown = [];
    private RopeState state;
    private double startTime;
    private Transform source = null!;
    private Vector3 point;
    private Action? onTargetReached;
    private bool ropeFly;

    public required LineRenderer LineRenderer { get; init; }

    public bool IsIdle => state == RopeState.Disabled;

    public static RopeVisualController AddTo(Scene scene)
    {
        var rope = scene.AddObject("Rope");
        var line = rope.AddChild("Line");
        line.IsActive = false;
        return rope.Add(new RopeVisualController
        {
            LineRenderer = line.Add(new LineRenderer
            {
                Image = rope.World.Effects.GetPicture("rope"), Width = Thickness, RepeatEvery = 0.2f, Colour = new(0.95f, 0.78f, 0.48f, 1),
            }),
        });
    }

    public void ShootRopeFly(Transform source, Vector3 toPoint, Action onTargetReached) => ShootRope(source, toPoint, onTargetReached, true);

    public void ShootRopeDrag(Transform source, Vector3 toPoint, Action onTargetReached) => ShootRope(source, toPoint, onTargetReached, false);

    /// <summary>
    /// Drops the callback too, so a shot that is broken off before the rope is tight does not
    /// report its arrival.
    /// </summary>
    public void Disable()
    {
        state = RopeState.Disabled;
        onTargetReached = null;
        LineRenderer.Object.IsActive = false;
    }

    protected override void OnStep()
    {
        if (state == RopeState.Increasing && PhaseOf(IncreasingTime) >= 1) Enter(RopeState.Straightening);
        else if (state == RopeState.Decreasing && PhaseOf(IncreasingTime) >= 1) Disable();
        else if (state == RopeState.Straightening && PhaseOf(StraighteningTime) >= 1)
        {
            // The next state is entered before the callback runs, so that a callback which calls
            // Disable or shoots again is not overwritten here.
            Enter(ropeFly ? RopeState.Holding : RopeState.Decreasing);
            onTargetReached?.Invoke();
        }
    }

    /// <summary>Draws the rope late in the frame, when the palm has its final position.</summary>
    protected override void OnLateFrame()
    {
        if (state == RopeState.Disabled) return;
        var start = source.ShownPosition;
        var along = Rotations.Look(point - start);
        float length = Vector3.Distance(start, point);
        // Halfway through Increasing, at 0.1 seconds, a 30 metre rope is drawn to 15. The length
        // is measured anew each frame, as the palm may move while the point stays.
        float end = length * (state switch { RopeState.Increasing => PhaseOf(IncreasingTime), RopeState.Decreasing => 1 - PhaseOf(IncreasingTime), _ => 1 });

        shown.Clear();
        shown.Add(start);
        if (state is RopeState.Increasing or RopeState.Straightening)
        {
            float straightness = state == RopeState.Straightening ? PhaseOf(StraighteningTime) : 0;
            // The curve's first and last points are left out, because the palm and the moving tip
            // are added separately. The points lie in rising z, so the first one at or beyond the
            // tip ends the loop.
            for (int i = 1; i < maker.Count - 1; i++)
            {
                var wound = maker.StraighteningPoint(i, straightness);
                if (wound.Z >= end) break;
                shown.Add(start + Vector3.Transform(wound, along));
            }
        }
        shown.Add(start + Vector3.Transform(Vector3.UnitZ * end, along));
        LineRenderer.EndWidth = 1 + end * ThickerFarOff;
        LineRenderer.SetPoints(CollectionsMarshal.AsSpan(shown));
    }

    private void ShootRope(Transform source, Vector3 toPoint, Action onTargetReached, bool ropeFly)
    {
        (this.source, point, this.onTargetReached, this.ropeFly) = (source, toPoint, onTargetReached, ropeFly);
        maker.CreateCurve(Vector3.Distance(source.Position, toPoint));
        LineRenderer.Object.IsActive = true;
        Enter(RopeState.Increasing);
    }

    private void Enter(RopeState next) => (state, startTime) = (next, Clock.Now);

    private float PhaseOf(float seconds) => Math.Clamp((float)(Clock.Now - startTime) / seconds, 0, 1);
}
