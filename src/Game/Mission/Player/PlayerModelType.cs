namespace Halyard.Game.Mission.Player;

public enum PlayerModelType
{
    None = 0,

    /// <summary>Moved as a whole.</summary>
    Simple = 10,

    /// <summary>Each limb falls by itself.</summary>
    Ragdoll = 20,
}
