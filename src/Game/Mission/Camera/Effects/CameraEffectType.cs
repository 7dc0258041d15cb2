namespace Halyard.Game.Mission.Camera.Effects;

public enum CameraEffectType
{
    None = 0,

    /// <summary>A knock.</summary>
    Shake = 100,

    /// <summary>A short push forward.</summary>
    Push = 150,

    /// <summary>The world sways for a while.</summary>
    Drunk = 200,
}
