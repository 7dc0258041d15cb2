namespace Halyard.Game.Mission.World.Sounds;

public enum SoundBehaviourType
{
    /// <summary>Plays only where it is nearest to the player.</summary>
    Closest = 0,
}
