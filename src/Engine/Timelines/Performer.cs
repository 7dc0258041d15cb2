/*
 * Lets a timeline drive one object and then give it back. The constructor notes the object's state
 * before it changes anything, and sets up the animator if the role names a machine. After that
 * TimelinePlayer calls Show with the playback time and Act for each clip cue, and Leave once at
 * the end puts back what was noted. A leader must be shown before those who move along with it,
 * since they read its footing.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Timelines;

/// <summary>
/// The state of an object while it plays a role. Its animator is borrowed, and handed back as it was found; a thing without one returns to its
/// position.
/// </summary>
internal sealed class Performer
{
    private readonly Role role;
    private readonly (AnimationMachine? Machine, AnimatorTiming Timing, bool MovesBody, float Pace, bool IsActive) found;
    private readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale) place;
    private readonly Footing footing = new();

    public Performer(Role role, SceneObject thing, bool isUnscaled)
    {
        (this.role, Object) = (role, thing);
        Animator = role.Machine == null ? null : thing.FindBelow<Animator>(withInactive: true) ?? thing.Add(new Animator { Life = new() });
        // Set here for a role without a machine, which returns early; otherwise the whole tuple is
        // filled below, before the animator is changed.
        found.IsActive = thing.IsActive;
        place = (thing.Transform.Position, thing.Transform.Rotation, thing.Transform.Scale);
        if (Animator == null) return;
        found = (Animator.Machine, Animator.Timing, Animator.MovesBody, Animator.Pace, thing.IsActive);
        Animator.Machine = thing.World.Animation.GetMachine(role.Machine!);
        (Animator.Timing, Animator.MovesBody) = (isUnscaled ? AnimatorTiming.UnscaledFrames : AnimatorTiming.Frames, false);
    }

    public SceneObject Object { get; }

    public Animator? Animator { get; }

    public void Act(ClipCue cue)
    {
        // Needs a role with a machine, as there is no animator otherwise.
        Animator!.Act(cue.Clip, cue.Over, cue.From);
        Animator!.Pace = cue.Pace;
    }

    /// <param name="time">Playback time.</param>
    /// <param name="stage">Its places count from here.</param>
    /// <param name="ground">What counts as ground.</param>
    /// <param name="leader">The performer that it moves along with.</param>
    /// <param name="listener">The performer that it looks at.</param>
    public void Show(float time, Transform stage, LayerMask ground, Performer? leader, Performer? listener)
    {
        var transform = Object.Transform;
        if (role.Place is { } way)
        {
            var there = way.At(time);
            // The ground is probed from the stage's plane, so the path's own height is added on
            // top: on a level stage, 0.2 over ground at 0.15 gives 0.35.
            if (role.StandsOnGround) footing.Find(Object.World, stage.ToWorld(there with { Y = 0 }), ground, time);
            there = stage.ToWorld(there);
            transform.Position = there + Vector3.UnitY * (role.StandsOnGround || leader == null ? footing : leader.footing).Height;
        }
        if (role.Turn is { } turn) transform.Rotation = stage.Rotation * Rotations.Euler(turn.At(time));
        if (role.Size is { } size) transform.LocalScale = size.At(time);
        if (role.Shown is { } shown) Object.IsActive = Holds(shown, time);
        if (Animator?.Life is not { } life) return;
        (life.IsTalking, life.IsAwake) = (Holds(role.Talks, time), !Holds(role.Sleeps, time));
        life.Focus = listener?.Head();
    }

    public void Leave()
    {
        if (!Object.IsAlive) return;
        // Show touches this only for a role with such ranges; otherwise a change the game made
        // meanwhile stays.
        if (role.Shown != null) Object.IsActive = found.IsActive;
        if (Animator == null)
        {
            Object.Transform.Place(place.Position, place.Rotation, place.Scale);
            return;
        }
        // A held timeline has disabled it.
        Animator.IsEnabled = true;
        Animator.Restart();
        (Animator.Machine, Animator.Timing, Animator.MovesBody, Animator.Pace) = (found.Machine, found.Timing, found.MovesBody, found.Pace);
        if (Animator.Life is { } life) (life.IsTalking, life.IsAwake, life.Focus) = (false, true, null);
    }

    public Vector3 Head() => Animator?.FindHead() ?? Object.Transform.Position;

    /// <summary>
    /// Both ends count: a period from 2 to 3.5 holds at 2 and at 3.5. Without periods it is false.
    /// </summary>
    private static bool Holds(Period[] periods, float time)
    {
        foreach (var period in periods)
            if (time >= period.From && time <= period.To) return true;
        return false;
    }
}
