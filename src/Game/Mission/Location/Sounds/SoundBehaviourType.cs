namespace Halyard.Game.Mission.Location.Sounds;

public enum SoundBehaviourType
{
    /// <summary>Plays only where it is nearest to the player.</summary>
    Closest = 0,
}
