using System.Numerics;

namespace Halyard.Game.Mission.Actor;

/// <summary>One of the two forms between which a mutant changes.</summary>
public interface IMutantActor : IPlayerActor
{
    void Play(string archetypeName, Vector3 velocity, Vector3 angularVelocity);
}
