using System.Numerics;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Everywhere that one sound exists right now, as far as one holder knows.</summary>
public readonly record struct SoundPlaces(string Sound, SoundBehaviourType Type, IReadOnlyList<Vector3> Positions);
