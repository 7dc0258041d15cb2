using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Tasks;

namespace Halyard.Game.Mission.Quest;

/// <summary>The start point of an available quest.</summary>
/// <param name="Id">Of its icon on the map.</param>
internal sealed record MapQuest(QuestRecord QuestInstance, int Id, MapIconType MapIcon, Vector3 Position, SceneObject Marker)
{
    public required IBaseMapInfo MapInfo { get; set; }

    /// <summary>The flag over the marker.</summary>
    public required SpriteRenderer Flag { get; init; }
}

/// <summary>Shows the start points of a location's quests: a flag in the world and a marker on the map. They are hidden while a quest runs.</summary>
internal sealed class QuestMapPointsContainer(World world, QuestArchetypeWatch archetypes) : ISubBean
{
    private const string DefaultQuestIcon = "quest";

    /// <summary>Metres from a start point within which its flag would stick in the head of a large form.</summary>
    private const float ReachOfHead = 3;

    private readonly List<MapQuest> mapPoints = [];
    private readonly HashSet<string> manualQuests = [];

    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IQuestPlaces places = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private QuestLine[] questLines = [];
    private string gameMode = "";
    private bool requiredStartPointsState = true;

    public void SetUp(string gameMode)
    {
        // A lock that he has just paid for must be off.
        storageManager.AddListener<StorageChangeCountEvent>(news =>
        {
            if (databaseManager.FindInfo<ArchetypeInfo>(news.ItemId) == null) return;
            foreach (var point in mapPoints) point.MapInfo = GetQuestMapInfoByQuest(point.QuestInstance);
        }, EventContextType.Scene);
        this.gameMode = gameMode;
        questLines = [.. globalQuestManager.Book.QuestLines.Where(line => line.GameMode == gameMode || IsReachedFrom(gameMode, line))];
        Rebuild();
    }

    public void SetStartPointsState(bool value)
    {
        requiredStartPointsState = value;
        Rebuild();
    }

    public bool IsActivated(string questId) => manualQuests.Contains(questId);

    public void SetActivated(string questId, bool isActivated)
    {
        if (isActivated ? manualQuests.Add(questId) : manualQuests.Remove(questId)) Rebuild();
    }

    public void ProcessUpdate()
    {
        bool isLarge = playerManager.GetPlayerEffectSize() > EffectSize.Default;
        var hero = playerManager.GetPlayerPosition();
        foreach (var point in mapPoints)
        {
            point.Flag.Colour = isLarge && Vector3.Distance(point.Position, hero) < ReachOfHead ? Vector4.Zero : Vector4.One;
            mapManager.SetMapIcon(point.Id, point.MapIcon, point.Position, Quaternion.Identity,
                point.MapInfo is IRatedMapInfo ? MapIconTemplateType.StarableQuest : MapIconTemplateType.Common,
                titleKey: point.QuestInstance.TitleKey);
        }
    }

    /// <summary>The nearest quest within reach. There are a few dozen points at most, so all are tried.</summary>
    public QuestRecord? EnoughCloseToActivateQuest(Vector3 playerPosition, float activateQuestDistance)
    {
        QuestRecord? nearest = null;
        foreach (var point in mapPoints)
        {
            float distance = Vector3.Distance(point.Position, playerPosition);
            if (distance > activateQuestDistance || nearest != null && distance == activateQuestDistance) continue;
            (nearest, activateQuestDistance) = (point.QuestInstance, distance);
        }
        return nearest;
    }

    public MapQuest? Find(string questId) => mapPoints.Find(point => point.QuestInstance.QuestId == questId);

    /// <summary>The next quest of the location's first line, or of the line that continues it elsewhere.</summary>
    public MapQuest? FindNextOfStory() => questLines.FirstOrDefault(line => line.IsListed) is { } story
        ? mapPoints.Find(point => globalQuestManager.Book.LineOf(point.QuestInstance.QuestId)?.QuestLineName == story.QuestLineName) : null;

    /// <summary>Whether a quest is played in another location than this one. A lesson may bear the id of a quest that stands in a line.</summary>
    public bool IsElsewhere(QuestRecord quest)
        => globalQuestManager.Book.QuestLines.Any(line => line.GameMode != gameMode && line.QuestList.Contains(quest));

    public QuestRecord? GetQuestByMapId(int questMapId) => Find(questMapId)?.QuestInstance;

    public string IconOf(QuestRecord quest) => globalQuestManager.Book.LineOf(quest.QuestId)?.IconOf(quest) ?? quest.QuestSprite ?? DefaultQuestIcon;

    /// <param name="findHindrance">Finds the text key that says why no menu can bring him to a quest now; null for a mark that is not selected.</param>
    public IBaseMapInfo? GetQuestMapInfoByMapId(int questMapId, Func<QuestRecord, string?>? findHindrance)
    {
        if (Find(questMapId) is not { } point) return null;
        if (findHindrance == null) return point.MapInfo;
        point.MapInfo = GetQuestMapInfoByQuest(point.QuestInstance);
        // What passes is only said on the card: the marker keeps its lock for what he lacks.
        return findHindrance(point.QuestInstance) is { } hindrance ? GetQuestMapInfoByQuest(point.QuestInstance, hindrance: hindrance) : point.MapInfo;
    }

    /// <param name="task">What is to be done in a running quest. By default the card says what it is about.</param>
    /// <param name="hindrance">Text key that says why he can't be brought there now.</param>
    public IBaseMapInfo GetQuestMapInfoByQuest(QuestRecord quest, LocalizationManager.String? task = null, string? hindrance = null)
    {
        var (name, icon) = (localizationManager.Translate(quest.TitleKey), IconOf(quest));
        string description = localizationManager.Translate(task ?? new(quest.DescriptionKey));
        var (scores, stars) = (quest.StarThresholds.GetAllScores(), globalQuestManager.GetBestStars(quest));
        var rewards = new List<RewardItem>();
        storageManager.GetUIRewardItems(globalQuestManager.GetRewards(quest, quest.StarThresholds.MaxStars).Rewards, rewards);
        string missing = archetypes.DescribeMissing(quest);
        if (missing == "" && hindrance != null) missing = localizationManager.Translate(hindrance);
        if (quest.IsFarmQuest)
            return new FarmQuestInfo(name, icon, description, rewards, scores, stars, quest.WeaponTierRecommendation, MeasureOf(quest), missing);
        if (quest.IsRaceQuest) return new RaceQuestInfo(name, icon, description, rewards, scores, stars, MeasureOf(quest), missing);
        return new QuestRewardMapInfo(name, icon, description, rewards, missing);
    }

    private static StarMeasure MeasureOf(QuestRecord quest)
        => quest.IsTimeQuest ? TaskKinds.Has<RaceTask>(quest.TasksTemplate) ? StarMeasure.TimeOfWinner : StarMeasure.TimeTaken
            : TaskKinds.Has<PickingPointsOnParachute>(quest.TasksTemplate) ? StarMeasure.Points : StarMeasure.TimeLeft;

    private MapQuest? Find(int questMapId)
    {
        foreach (var point in mapPoints)
            if (point.Id == questMapId) return point;
        return null;
    }

    private void Rebuild()
    {
        foreach (var point in mapPoints)
        {
            poolManager.ReturnToPool(point.Marker);
            mapManager.RemoveMapMark(point.Id);
        }
        mapPoints.Clear();
        if (!requiredStartPointsState) return;
        foreach (var line in questLines)
            foreach (var quest in line.GetOpenQuests(globalQuestManager, IsActivated))
                if ((line.GameMode == gameMode ? quest.StartPoint : line.WayThere) is { } start) TurnOnQuestStartPoint(line, quest, places.Locate(start));
    }

    private static bool IsReachedFrom(string gameMode, QuestLine line) => gameMode == GameModeType.GlobalGame && line.WayThere != null;

    private void TurnOnQuestStartPoint(QuestLine line, QuestRecord quest, Standpoint start)
    {
        var marker = poolManager.GetFromPool(QuestMarkers.StartPoint, start.Position, start.Rotation);
        var flag = marker.FindBelow<SpriteRenderer>()!;
        (flag.Image, flag.Colour) = (MarkerPictures.Of(world).Banner(line.IconOf(quest), Palette.Amber), Vector4.One);
        mapPoints.Add(new(quest, generatorID.GetUniqueID(), line.MapIconOf(quest), start.Position, marker) { MapInfo = GetQuestMapInfoByQuest(quest), Flag = flag });
    }
}
