using System.Numerics;
using Halyard.Desktop.Rendering.Passes;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>
/// Schedules the updates of the reflection probes: first the shadow map that their faces share, then face after face. One step a frame while the
/// surroundings change; once they have caught up, only as often as hour, clouds and traffic need.
/// </summary>
internal sealed class ProbeSchedule
{
    private const int Steps = Reflections.Faces + 1;

    /// <summary>Rounds of updates after which only a few percent of the old picture are left.</summary>
    private const int RoundsToCatchUp = 8;

    private const int FramesAtRest = 6;

    /// <summary>Distance in metres that the probe's position may change unnoticed.</summary>
    private const float SamePlace = 0.5f;

    private Vector3 outlook;
    private int hurriedSteps;
    private int restedFrames;
    private int next;

    public bool IsShadowDue { get; private set; }

    /// <summary>The face to render in this frame, if any.</summary>
    public int? DueFace { get; private set; }

    /// <param name="isChanging">Things are still arriving around the eye.</param>
    public void Advance(Vector3 place, bool isChanging)
    {
        if (isChanging || Vector3.Distance(place, outlook) > SamePlace) (outlook, hurriedSteps) = (place, RoundsToCatchUp * Steps);
        Skip();
        if (hurriedSteps > 0) hurriedSteps--;
        else if (++restedFrames % FramesAtRest != 0) return;
        (IsShadowDue, DueFace) = (next == 0, next == 0 ? null : next - 1);
        next = (next + 1) % Steps;
    }

    /// <summary>Leaves this frame's face to the next frame.</summary>
    public void Postpone()
    {
        if (DueFace is not { } face) return;
        (next, DueFace) = (face + 1, null);
        hurriedSteps++;
    }

    /// <summary>Skips a frame without reflections.</summary>
    public void Skip() => (IsShadowDue, DueFace) = (false, null);
}
