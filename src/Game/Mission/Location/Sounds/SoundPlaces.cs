using System.Numerics;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Everywhere that one sound exists right now, as far as one holder knows.</summary>
/// <param name="OwnVolume">Volume of one that is right where the player is, such as the siren of his own car.</param>
public readonly record struct SoundPlaces(string Sound, SoundBehaviourType Type, IReadOnlyList<Vector3> Positions, float OwnVolume = 1);
