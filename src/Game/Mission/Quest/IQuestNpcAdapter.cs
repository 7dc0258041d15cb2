using System.Numerics;

namespace Halyard.Game.Mission.Quest;

/// <summary>The circle in which a quest takes place.</summary>
public readonly record struct QuestZone(Vector3 Position, float ZoneRadius);

/// <summary>Information about the running quest for people.</summary>
public interface IQuestNpcAdapter : IQuestReceiver
{
    bool TryGetCurrentZone(out QuestZone zone);

    /// <summary>Whether an enemy of the quest who is not beaten is so near to the hero, also one who only stands there.</summary>
    bool HasEnemyWithin(float metres);
}
