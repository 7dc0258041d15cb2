using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// Sets a circle that the hero may leave only for a short time, until it is removed or the quest ends. Then he has lost, or is brought back.
/// </summary>
internal sealed class SetQuestZoneTask : InstantTask
{
    [Inject] private IPlayerManager playerManager = null!;

    private readonly QuestZoneType questZoneType;
    private readonly QuestPoint? startZonePoint;
    private readonly float zoneRadius, zoneTimeOut;

    /// <summary>Metres below its point that still belong to the zone, for those on roofs.</summary>
    private readonly float zoneDepth;

    private readonly bool bringsBack;

    public override bool SetsScene => true;

    public SetQuestZoneTask(QuestData data) : base(data)
    {
        questZoneType = data.Choice("questZoneType", QuestZoneType.Static);
        startZonePoint = questZoneType == QuestZoneType.Static ? data.Point("at") : null;
        (zoneRadius, zoneTimeOut) = (data.Span("zoneRadius"), data.Number("zoneTimeOut", 0));
        (zoneDepth, bringsBack) = (data.Number("zoneDepth", float.PositiveInfinity), data.Flag("bringsBack"));
    }

    /// <summary>Creates the zone. One that follows a boss begins around the hero.</summary>
    public QuestZone ZoneIn() => new(questZoneType switch
    {
        QuestZoneType.Static => Helpers.Locate(startZonePoint!).Position,
        QuestZoneType.SourceSpawnPosition => Helpers.QuestPropertyContainer.GetQuestSourcePoint(),
        _ => playerManager.GetPlayerPosition(),
    }, zoneRadius);

    protected override void Do()
    {
        Helpers.ZoneHelper.SetQuestZone(ZoneIn(), questZoneType);
        Helpers.ZoneHelper.SetZoneTimeOut(zoneTimeOut);
        Helpers.ZoneHelper.SetZoneDepth(zoneDepth, bringsBack && startZonePoint != null ? Locate(startZonePoint) : null);
    }
}

internal sealed class RemoveQuestZoneTask(QuestData data) : InstantTask(data)
{
    public override bool SetsScene => true;

    protected override void Do() => Helpers.ZoneHelper.RemoveQuestZone();
}
