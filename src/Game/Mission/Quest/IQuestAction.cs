namespace Halyard.Game.Mission.Quest;

/// <summary>Hears what becomes of the hero during a quest.</summary>
public interface IQuestAction
{
    void PlayerWasDie();

    void PlayerResurrect();

    void PlayerWasArrested();
}
