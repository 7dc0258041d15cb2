using System.Numerics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Activity;

public interface IPrisonerPlayerActor : IPlayerActor
{
    /// <summary>Calls back when the hero is let go, and on foot again.</summary>
    void Play(Action onJailExit, Vector3 position, Quaternion rotation);
}
