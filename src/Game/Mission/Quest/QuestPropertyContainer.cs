using System.Numerics;

namespace Halyard.Game.Mission.Quest;

public interface IQuestPropertyReceiver
{
    void SetQuestSourcePoint(Vector3 pos);
}

public interface IQuestPropertyContainer
{
    Vector3 GetQuestSourcePoint();
}

/// <summary>Passes the position at which the world started a quest, such as an encounter, to that quest's tasks.</summary>
internal sealed class QuestPropertyContainer : IQuestPropertyReceiver, IQuestPropertyContainer
{
    private Vector3 sourcePoint;

    public void SetQuestSourcePoint(Vector3 pos) => sourcePoint = pos;

    public Vector3 GetQuestSourcePoint() => sourcePoint;
}
