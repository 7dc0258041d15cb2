namespace Halyard.Game.Global.Sound.Places;

public enum SoundBehaviourType
{
    /// <summary>Only where it is nearest to the player.</summary>
    Closest = 0,
}
