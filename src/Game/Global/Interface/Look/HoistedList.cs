using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Hoists the entries of a list one after another when it appears. They take the focus and answer keys from the first moment.</summary>
public sealed class HoistedList : Component
{
    /// <summary>Seconds for all entries, and for each of them.</summary>
    private const float Seconds = 0.2f, EachSeconds = 0.12f;

    /// <summary>Number of entries that start one after another; in a long list the others are out of sight.</summary>
    private const int Staggered = 12;

    private const float Height = 24;

    private float time = Seconds;

    /// <summary>Plays it again, for a list whose entries have changed.</summary>
    public void Play() => time = 0;

    protected override void OnEnable() => Play();

    /// <summary>Moves them here only, so that whoever scrolls to an entry while the list is being filled finds all in their places.</summary>
    protected override void OnFrame()
    {
        if (time >= Seconds) return;
        time = Math.Min(time + Clock.UnscaledDelta, Seconds);
        Pose();
    }

    private void Pose()
    {
        int index = 0;
        foreach (var entry in Object.Children)
        {
            if (!entry.IsActive || entry.Find<Rectangle>() is not { } area) continue;
            float start = Math.Min(index++, Staggered) * (Seconds - EachSeconds) / Staggered, share = Math.Clamp((time - start) / EachSeconds, 0, 1);
            area.Shift = new(0, -Height * (1 - Moves.Arrive(share)));
        }
        if (Object.Find<Group>() is { } group) group.Opacity = time / EachSeconds;
    }
}
