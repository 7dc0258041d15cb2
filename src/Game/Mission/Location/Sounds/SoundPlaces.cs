using System.Numerics;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Everywhere that one sound exists right now, as far as one holder knows.</summary>
/// <param name="OwnVolume">Volume of one that is right where the player is, such as the siren of his own car.</param>
/// <param name="LastingVolume">Volume of one that has been close to him for a while: he knows by then that it is there.</param>
public readonly record struct SoundPlaces(
    string Sound, SoundBehaviourType Type, IReadOnlyList<Vector3> Positions, float OwnVolume = 1, float LastingVolume = 1);
