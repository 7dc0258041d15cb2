using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>A display that appears when it is needed, and hides soon after.</summary>
public sealed class Visitor : Component
{
    private const float ComeSeconds = 0.12f, LeaveSeconds = 0.3f;

    private Group group = null!;
    private double leaveTime = double.NegativeInfinity;

    public static Visitor AddTo(SceneObject thing)
    {
        var group = thing.Add(new Group { Opacity = 0 });
        var visitor = thing.Add(new Visitor { group = group });
        thing.IsActive = false;
        return visitor;
    }

    public void Stay() => Stay(double.PositiveInfinity);

    public void Stay(double seconds)
    {
        leaveTime = Clock.UnscaledNow + seconds;
        Object.IsActive = true;
    }

    public void Leave()
    {
        leaveTime = Math.Min(leaveTime, Clock.UnscaledNow);
        // Where nobody sees it, it is gone at once, and does not first leave when the HUD comes back.
        if (Object.IsActive && !Object.IsActiveInTree) (group.Opacity, Object.IsActive) = (0, false);
    }

    protected override void OnEnable()
    {
        // What was to leave while a talk hid it does not flash up again after that.
        if (Clock.UnscaledNow >= leaveTime) group.Opacity = 0;
    }

    protected override void OnFrame()
    {
        bool leaves = Clock.UnscaledNow >= leaveTime;
        if (!leaves && group.Opacity == 1) return;
        group.Opacity += leaves ? -Clock.UnscaledDelta / LeaveSeconds : Clock.UnscaledDelta / ComeSeconds;
        // The first frame of a game takes no time: whoever comes in it is still unseen, and stays.
        if (leaves && group.Opacity == 0) Object.IsActive = false;
    }
}
