using System.Numerics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Forms;

/// <summary>The control mode for a transformation: between a robot and its vehicle, or a man and his monster.</summary>
public interface ITransformerTransitionActor : IPlayerActor
{
    /// <param name="closes">Into the robot or the monster; else back into the vehicle or the man.</param>
    /// <param name="velocity">He keeps his speed.</param>
    /// <param name="angularVelocity">And, as a vehicle, his spin.</param>
    /// <param name="step">The way to where there is room for his new shape. He takes it while he changes.</param>
    void Play(bool closes, Vector3 velocity, Vector3 angularVelocity, Vector3 step = default);
}
