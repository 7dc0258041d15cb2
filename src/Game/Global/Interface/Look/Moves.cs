using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>
/// The shared animations of the interface. News rises and fades in; banners drop from above. Everything leaves the way it came, faster.
/// </summary>
public static class Moves
{
    public const float Hoist = 0.22f, Drop = 0.26f, Leave = 0.12f;

    public static readonly Motion Hoisted = new(Hoist, Arrive) { Shift = new(0, -24), Opacity = 0 };
    public static readonly Motion Dropped = new(Drop, Arrive) { Shift = new(0, 64) };

    /// <summary>For the banner of a screen, which comes with the screen's list.</summary>
    public static readonly Motion Unrolled = Dropped with { Seconds = 0.2f };

    public static readonly Motion Left = new(Leave, Depart) { Shift = new(0, -24), Opacity = 0, IsBackward = true };

    /// <summary>An easing function that overshoots by 7 % and settles.</summary>
    public static float Arrive(float t) => 1 + 2.4f * MathF.Pow(t - 1, 3) + 1.4f * MathF.Pow(t - 1, 2);

    public static float Depart(float t) => t * t;
}
