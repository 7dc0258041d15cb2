using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>One way in which the hero reels from a hit.</summary>
[Database("hit-animations", "HitAnimation")]
public sealed class HitAnimationInfo : ContentInfo
{
    /// <summary>The clip.</summary>
    public required string HitAnim { get; init; }
}
