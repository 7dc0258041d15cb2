using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Plays the interface animations of one element by name. They run on unscaled time, and at rest they cost nothing.</summary>
public sealed class Motions : Component
{
    private readonly Dictionary<string, Motion> known = [];
    private Motion? current;
    private float time;

    public Motions() => IsEnabled = false;

    /// <summary>Raised when the last running animation has ended.</summary>
    public event Action? Ended;

    public float Speed { get; set; } = 1;
    public bool IsPlaying => current != null;

    /// <summary>Delay in seconds before the next animation that is started.</summary>
    public float Delay { get; set; }

    public Motions With(string trigger, Motion motion)
    {
        known[trigger] = motion;
        return this;
    }

    /// <summary>Starts an animation, which replaces a running one. Unknown names do nothing.</summary>
    public void Play(string trigger)
    {
        if (!known.TryGetValue(trigger, out var motion)) return;
        current = motion;
        time = -motion.Delay - Delay;
        Delay = 0;
        Show(motion, 0);
        IsEnabled = true;
    }

    /// <summary>Jumps to the end of the running animation.</summary>
    public void Finish()
    {
        if (current is not { } motion) return;
        current = null;
        Show(motion, 1);
        IsEnabled = false;
        Ended?.Invoke();
    }

    protected override void OnFrame()
    {
        if (current is not { } motion) return;
        time += Clock.UnscaledDelta * Speed;
        if (time < 0) return;
        float share = motion.Seconds <= 0 ? 1 : time / motion.Seconds;
        if (motion.Loops) share %= 1;
        if (share >= 1) Finish();
        else Show(motion, share);
    }

    private void Show(Motion motion, float share)
    {
        float there = share >= 1 ? 1 : motion.Ease(share);
        if (motion.IsBackward) there = 1 - there;
        if (Object.Find<Rectangle>() is { } area) area.Shift = motion.Shift * (1 - there);
        if (motion.Opacity != 1 && Object.Find<Group>() is { } group) group.Opacity = float.Lerp(motion.Opacity, 1, there);
        if (motion.Scale == 1) return;
        Transform.LocalScale = new(float.Lerp(motion.Scale, 1, there));
        Object.FindUpwards<Canvas>()?.Repaint();
    }
}
