using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest.Brawl;

public interface IBrawlScoreManager : IBean
{
    bool BrawlIsActive();

    void StopBrawl();

    /// <summary>Seconds until the brawl ends without another blow.</summary>
    float GetTimeLeft();

    /// <summary>Seconds that each blow gives.</summary>
    int GetTimeToAggressiveAction();

    int GetRecordScore();

    /// <summary>The hero has done something that counts in a brawl, such as "Brawl/ArmedNPC".</summary>
    void OnBrawlAction(string name);
}
