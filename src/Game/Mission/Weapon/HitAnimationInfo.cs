using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A hit reaction of the hero.</summary>
[Database("hit-animations", "HitAnimation")]
public sealed class HitAnimationInfo : ContentInfo
{
    /// <summary>The clip.</summary>
    public required string HitAnim { get; init; }
}
