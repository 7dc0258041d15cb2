using Halyard.Engine.Objects;

namespace Halyard.Engine.Sound;

/// <summary>The audio listener. Without one, the camera that fills the window serves.</summary>
public sealed class Ear : Component
{
    protected override void OnEnable() => World.Sound.Ear = this;

    protected override void OnDisable()
    {
        if (World.Sound.Ear == this) World.Sound.Ear = null;
    }
}
