using System.Numerics;

namespace Halyard.Game.Mission.Actor;

public interface IAvailableChangeToPrisonActor
{
    /// <summary>Hands the hero over to the jail, which calls back when it lets him go.</summary>
    void SetupPrisonActor(Action onJailExit, Vector3 position, Quaternion rotation);
}
