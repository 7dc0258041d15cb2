using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Mission.Quest.Helpers;

public enum QuestZoneType { Static = 1, FollowBoss = 2, SourceSpawnPosition = 3 }

/// <summary>The circle that the hero may leave only for a short time.</summary>
internal sealed class QuestZoneHelper(QuestReferencesContainer refs) : Helper
{
    private const float AvailableTimeOutOfQuestZone = 15, NoWarning = -1;

    private readonly int questZoneID = refs.GeneratorIdInstance.GetUniqueID();
    private QuestZone? activeQuestZone;
    private QuestZoneType questZoneType;
    private double? exitFromQuestZoneTime;
    private float timeOutQuestZone;

    public void SetQuestZone(QuestZone zone, QuestZoneType type)
        => (activeQuestZone, questZoneType, exitFromQuestZoneTime, timeOutQuestZone) = (zone, type, null, AvailableTimeOutOfQuestZone);

    public void SetZoneTimeOut(float timeOut) => timeOutQuestZone = timeOut > 0 ? timeOut : AvailableTimeOutOfQuestZone;

    /// <summary>Moves a zone that follows the boss. When no boss is left, it stays where he was last.</summary>
    public void FollowBoss(Vector3 position)
    {
        if (questZoneType == QuestZoneType.FollowBoss && activeQuestZone is { } zone) activeQuestZone = zone with { Position = position };
    }

    public void RemoveQuestZone()
    {
        if (activeQuestZone == null) return;
        activeQuestZone = null;
        refs.CommonGameUIControllerInstance.SetQuestZoneTimer(NoWarning);
    }

    public override void UpdateProcess()
    {
        if (activeQuestZone is not var (centre, radius)) return;
        refs.MapManagerInstance.SetMapIconCircle(questZoneID, centre, radius, Palette.Teal.Faded(0.35f), RenderOrder.Mid);
        double now = refs.World.Clock.Now;
        bool isInside = (refs.PlayerManagerInstance.GetPlayerPosition() - centre).Flat().Length() <= radius;
        exitFromQuestZoneTime = isInside ? null : exitFromQuestZoneTime ?? now;
        float? left = timeOutQuestZone - (float?)(now - exitFromQuestZoneTime);
        if (left < 0) refs.QuestManagerInstance.FailCurrentQuest();
        else refs.CommonGameUIControllerInstance.SetQuestZoneTimer(left ?? NoWarning);
    }

    public override void ResetHelper() => RemoveQuestZone();
}
