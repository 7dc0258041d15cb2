/*
 * Limits how long the hero may stay outside a quest's circle. SetQuestZone starts a zone with
 * default limits and overwrites earlier ones, so SetZoneTimeOut and SetZoneDepth must be called
 * after it. Each UpdateProcess compares his position with the zone, then shows a countdown, brings
 * him back or fails the quest. Without an active zone it does nothing.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

public enum QuestZoneType { Static = 1, FollowBoss = 2, SourceSpawnPosition = 3 }

/// <summary>The circle that the hero may leave only for a short time.</summary>
internal sealed class QuestZoneHelper(QuestHelpersContainer helpers) : Helper(helpers), IPostInject
{
    /// <summary>
    /// A countdown that is shown is never negative, so -1 can stand for none.
    /// </summary>
    private const float AvailableTimeOutOfQuestZone = 15, NoWarning = -1;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IMapManager mapManager = null!;

    private int questZoneID;
    private QuestZone? activeQuestZone;
    private QuestZoneType questZoneType;
    private double? exitFromQuestZoneTime;
    private float timeOutQuestZone, depth;
    private Standpoint? wayBack;

    public void PostInject() => questZoneID = generatorID.GetUniqueID();

    public void SetQuestZone(QuestZone zone, QuestZoneType type)
    {
        (activeQuestZone, questZoneType, exitFromQuestZoneTime, timeOutQuestZone) = (zone, type, null, AvailableTimeOutOfQuestZone);
        // Infinite depth switches off the height check; with no way back, the circle is drawn on
        // the map and overstaying loses the quest.
        SetZoneDepth(float.PositiveInfinity, null);
    }

    /// <summary>
    /// Zero or less selects the default of 15.
    /// </summary>
    public void SetZoneTimeOut(float timeOut) => timeOutQuestZone = timeOut > 0 ? timeOut : AvailableTimeOutOfQuestZone;

    /// <param name="depth">Metres below the zone's point that still belong to it.</param>
    /// <param name="wayBack">Where the hero is brought who stays outside for too long; null if he has lost then.</param>
    public void SetZoneDepth(float depth, Standpoint? wayBack) => (this.depth, this.wayBack) = (depth, wayBack);

    /// <summary>Moves a zone that follows the boss. When no boss is left, it stays where he was last.</summary>
    public void FollowBoss(Vector3 position)
    {
        if (questZoneType == QuestZoneType.FollowBoss && activeQuestZone is { } zone) activeQuestZone = zone with { Position = position };
    }

    public void RemoveQuestZone()
    {
        if (activeQuestZone == null) return;
        activeQuestZone = null;
        commonGameUIController.SetQuestZoneTimer(NoWarning);
    }

    public override void UpdateProcess()
    {
        if (activeQuestZone is not var (centre, radius)) return;
        if (wayBack == null) mapManager.SetMapIconCircle(questZoneID, centre, radius, Palette.Teal.Faded(0.35f), RenderOrder.Mid);
        double now = World.Clock.Now;
        var offset = playerManager.GetPlayerPosition() - centre;
        // Height counts only downwards: with a depth of 5 he is outside at 6 below the centre, yet
        // no height above it puts him outside.
        bool isInside = offset.Flat().Length() <= radius && offset.Y >= -depth;
        // Keeps the first moment outside across updates; returning clears it, so the next exit
        // gets the full time again.
        exitFromQuestZoneTime = isInside ? null : exitFromQuestZoneTime ?? now;
        // Null while inside, which makes both checks below false and sends NoWarning. If he left
        // at 100 with a limit of 15, 11 remain at 104, and the limit is exceeded after 115.
        float? left = timeOutQuestZone - (float?)(now - exitFromQuestZoneTime);
        if (left < 0 && wayBack is { } back) Helpers.PlayerHelper.TeleportOnFoot(back);
        else if (left < 0) questManager.FailCurrentQuest(QuestLoss.LeftArea);
        else commonGameUIController.SetQuestZoneTimer(left ?? NoWarning);
    }

    public override void ResetHelper() => RemoveQuestZone();
}
