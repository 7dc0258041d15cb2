using System.Numerics;

namespace Halyard.Game.Mission.Quest;

/// <summary>The circle in which a quest takes place.</summary>
public readonly record struct QuestZone(Vector3 Position, float ZoneRadius);

/// <summary>What people ask of the running quest.</summary>
public interface IQuestNpcAdapter : IQuestReceiver
{
    bool TryGetCurrentZone(out QuestZone zone);
}
