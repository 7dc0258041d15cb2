using System.Numerics;

namespace Halyard.Game.Mission.Actor;

/// <summary>The control mode for a hero who lies on the ground, or is thrown toward it.</summary>
public interface IRagdollPlayerActor : IPlayerActor
{
    /// <param name="actorAfterStandUp">Takes over once he stands again.</param>
    /// <param name="velocity">Pushes him.</param>
    void Play(IPlayerActor actorAfterStandUp, Vector3 velocity);

    /// <summary>Starts with the velocity that his limbs have already, after a leap out of a vehicle or a fall off it. What he strikes hurts him by its speed.</summary>
    /// <param name="speed">Of the vehicle, in metres a second; 0 if he was pulled out.</param>
    void PlayLeap(IPlayerActor actorAfterStandUp, float speed);

    bool IsRagdollCanWakeUp();

    void RagdollEndStandUp();

    /// <summary>Called when he tries to get up, but something is above him.</summary>
    void RagdollFailWakeupAttempt();
}
