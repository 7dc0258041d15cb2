using Halyard.Engine.Objects;

namespace Halyard.Engine.Sound;

/// <summary>Where the player listens from. Without one it is the eye that fills the window.</summary>
public sealed class Ear : Component
{
    protected override void OnEnable() => World.Sound.Ear = this;

    protected override void OnDisable()
    {
        if (World.Sound.Ear == this) World.Sound.Ear = null;
    }
}
