/*
 * Serves as both robot on foot and mutant transition: Play drops its details and calls the Play
 * without arguments.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Forms;

public sealed class AbsentForms : AbsentActor, IDefaultTransformerActor, IMutantTransitionActor
{
    public void Play(IPlayerActor previousActor, MutantState state, ArchetypeInfo archetype, Vector3 velocity, Vector3 angularVelocity) => Play();
}
