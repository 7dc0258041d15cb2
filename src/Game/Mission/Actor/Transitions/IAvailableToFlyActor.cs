/*
 * Pairs a check whether flight may begin with its start.
 */
namespace Halyard.Game.Mission.Actor;

public interface IAvailableToFlyActor
{
    bool IsCanStartFly();

    void StartFly();
}
