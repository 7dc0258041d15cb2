using System.Numerics;

namespace Halyard.Game.Mission.Boss;

/// <summary>A boss whose name and health the player sees large.</summary>
internal interface IShownFoe
{
    string Name { get; }
    Vector3 Position { get; }
    float MaxHealth { get; }

    /// <summary>What his bar shows, from 1 to 0.</summary>
    float ShownHealth { get; }
}
