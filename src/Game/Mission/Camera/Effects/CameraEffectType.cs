namespace Halyard.Game.Mission.Camera.Effects;

public enum CameraEffectType
{
    None = 0,

    /// <summary>A brief shake, as by a knock.</summary>
    Shake = 100,

    /// <summary>The jolt of a shot.</summary>
    Kick = 125,

    /// <summary>A short push forward.</summary>
    Push = 150,

    /// <summary>A sway that lasts for a while.</summary>
    Drunk = 200,
}
