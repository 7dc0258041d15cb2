using Halyard.Engine.Animation;

namespace Halyard.Engine.Timelines;

/// <summary>Plays any clip on an acting state machine, which has two states, "First" and "Second", each with a slot of its name.</summary>
public static class Acting
{
    /// <summary>The acting state machine of people.</summary>
    public const string Machine = "people/acting";

    private const string First = "First", Second = "Second";

    /// <summary>Blends to a clip. Clips alternate between the two states.</summary>
    /// <param name="animator">Runs an acting machine.</param>
    /// <param name="clip">What the body does from now on.</param>
    /// <param name="over">Seconds in which the old pose dies away.</param>
    /// <param name="from">Share of the clip at which it begins.</param>
    public static void Act(this Animator animator, string clip, float over, float from = 0)
    {
        string state = animator.State().Name == First ? Second : First;
        animator.SetClip(state, clip);
        animator.Play(state, over: over, progress: from);
    }
}
