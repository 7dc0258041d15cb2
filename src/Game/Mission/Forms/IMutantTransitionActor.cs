/*
 * Contract for changing between man and monster: the state gives the direction, the other
 * arguments the previous actor, archetype and motion.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Forms;

public enum MutantState { TransformationToHuman = 0, TransformationToMutant = 1 }

public interface IMutantTransitionActor : IPlayerActor
{
    void Play(IPlayerActor previousActor, MutantState state, ArchetypeInfo archetype, Vector3 velocity, Vector3 angularVelocity);
}
