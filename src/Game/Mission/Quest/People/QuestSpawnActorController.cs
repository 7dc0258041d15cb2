using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>The story characters, by the names that content/quests/actors.json gives them.</summary>
public interface IQuestActors : IBean
{
    /// <summary>Finds a character by name; an unknown one is an error.</summary>
    QuestActorSpawn Get(string name);

    string GetModel(string name);

    /// <summary>The sound that murmurs under a line, and its pitch: always the same for one person, also on the phone.</summary>
    (string Sound, float Pitch) GetVoice(TaskDialogLocalizedReplica line);

    /// <summary>
    /// Replaces a character near the hero by an acting figure until <see cref="ReturnToPlaces"/>. Null for whoever is elsewhere or was knocked down.
    /// Who has no place of his own may have come with the quest, as a companion or a boss.
    /// </summary>
    /// <param name="at">Where he stands meanwhile, if not at his own place.</param>
    StageFigure? FindFigure(string name, float within, Standpoint? at = null);

    /// <summary>Updates which quest runs, since some people stand at their places only during one.</summary>
    void Follow(string questId);

    /// <summary>Lets a character be gone until another quest runs, or none.</summary>
    void Leave(string name);

    /// <summary>Ends the acting after a talk or cutscene: everybody belongs to the crowd again.</summary>
    void ReturnToPlaces();
}

/// <summary>Keeps the story characters at their places, as guards of the crowd. Whoever was knocked down comes back once the hero is gone.</summary>
public sealed class QuestSpawnActorController : Component, IQuestActors, IPlayerTeleportEventReceiver, IPostResolved
{
    /// <summary>Distance in metres within which nobody is spawned, unless the hero appears there too.</summary>
    private const float SpawnActorDistanceThreshold = 20;

    /// <summary>Metres that somebody keeps from the walls behind and beside him, where flowers may stand before a window.</summary>
    private const float WallGap = 0.8f;

    /// <summary>Degrees to the right of his view: ahead, and to both sides.</summary>
    private static readonly float[] AwayFromWalls = [0, 90, -90];

    private readonly List<Spot> spots = [];
    private readonly Dictionary<string, (StageFigure Figure, HiddenBody Own)> guests = [];
    private readonly SlowUpdateProc refresh;

    [Inject] private BindoraContext context = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IQuestPlaces places = null!;

    private string questId = "";

    public QuestSpawnActorController() => refresh = new(Refresh, 0.5f);

    public void PostResolved() => loadSceneManager.OnLocation(_ =>
    {
        foreach (var spawn in globalQuestManager.Book.Actors)
            if (spawn.GameMode == gameModeManager.CurrentGameMode() && spawn.Point is { } point) spots.Add(new(spawn, places.Locate(point)));
        World.Preload.Models(spots.Select(spot => GetModel(spot.Spawn.Name)));
        World.Preload.Machines(Acting.Machine);
    });

    public QuestActorSpawn Get(string name)
        => globalQuestManager.Book.Actors.FirstOrDefault(spawn => spawn.Name == name) ?? throw new ArgumentException($"Wrong npc actor index: '{name}'.", nameof(name));

    /// <summary>Finds the model of an actor: of one who changes his body in a fight, the last.</summary>
    public string GetModel(string name)
        => FindBossInfo(name) is { } boss ? boss.GetModels().Last() : GetPersonInfo(name).ModelTemplate;

    public (string Sound, float Pitch) GetVoice(TaskDialogLocalizedReplica line)
    {
        string name = line.SpeakerType == DialogSpeakerType.Player ? TaskDialogLocalizedReplica.Hero
            : line.QuestActor != "" ? Get(line.QuestActor).TitleKey : line.SpeakerName;
        if (databaseManager.FindInfo<SpeakerVoice>(name) is { } own) return (own.Sound, 1);
        // Strangers share two voices, but not their pitch.
        float pitch = 0.88f + name.Sum(letter => letter) % 9 * 0.03f;
        if (line.QuestActor == "") return (SoundType.TalkingMan, pitch);
        if (FindBossInfo(line.QuestActor) != null) return (SoundType.TalkingBoss, pitch);
        return (PersonVoice.IsWoman(GetPersonInfo(line.QuestActor), null) ? SoundType.TalkingWoman : SoundType.TalkingMan, pitch);
    }

    public StageFigure? FindFigure(string name, float within, Standpoint? at = null)
    {
        if (spots.Find(spot => spot.Spawn.Name == name) is not { } spot) return FindGuest(name, within, at);
        var place = at ?? PlaceOf(spot);
        if (!IsDue(spot) || Vector3.Distance(place.Position, playerManager.GetPlayerPosition()) > within) return null;
        if (!spot.IsOnStage)
        {
            // Whoever was knocked down at his own place has got up to be at another one.
            if (at == null && IsThere(spot) && !IsAllRight(spot)) return null;
            Dismiss(spot);
            spot.Figure ??= StageFigure.Create(Object, name, context);
            spot.Figure.Put(place);
            spot.Figure.ShowPerson(GetModel(name));
            spot.IsOnStage = true;
        }
        return spot.Figure;
    }

    public void Follow(string questId)
    {
        this.questId = questId;
        foreach (var spot in spots) spot.HasLeft = false;
        ExpectAll();
    }

    public void Leave(string name)
    {
        foreach (var spot in spots) spot.HasLeft |= spot.Spawn.Name == name;
    }

    public void OnPlayerTeleport(Vector3 position) => ExpectAll();

    public void ReturnToPlaces()
    {
        foreach (var (figure, own) in guests.Values)
        {
            figure.Object.IsActive = false;
            own.Show();
        }
        foreach (var spot in spots)
        {
            if (!spot.IsOnStage) continue;
            var body = spot.Figure!.Transform;
            bool hasMoved = Vector3.Distance(body.Position, PlaceOf(spot).Position) > 0.1f;
            (spot.Figure.Object.IsActive, spot.IsOnStage) = (false, false);
            if (IsDue(spot) && sectorManager.IsInActiveSector(spot.Point.Position)) Spawn(spot, hasMoved ? spot.Point.Rotation : body.Rotation);
        }
    }

    /// <summary>Finds a person whom the quest has brought.</summary>
    private StageFigure? FindGuest(string name, float within, Standpoint? at)
    {
        if (!globalQuestManager.Book.Actors.Any(actor => actor.Name == name && actor.Point == null)) return null;
        var body = FindBossInfo(name) is { } boss ? bossManager.FindBoss(boss) : npcManager.FindPerson(GetPersonInfo(name));
        if (body == null) return null;
        var place = at ?? new(body.Position, Rotations.Look(body.Forward.Flat()));
        if (Vector3.Distance(place.Position, playerManager.GetPlayerPosition()) > within) return null;
        if (!guests.TryGetValue(name, out var guest)) guests.Add(name, guest = (StageFigure.Create(Object, name, context), new()));
        if (!guest.Figure.Object.IsActive)
        {
            guest.Own.Hide(body.Object);
            guest.Figure.Put(place);
            guest.Figure.ShowPerson(GetModel(name));
        }
        return guest.Figure;
    }

    private NPCInfo GetPersonInfo(string name) => databaseManager.GetInfo<NPCInfo>(Get(name).NPCName.Name);

    private BossInfo? FindBossInfo(string name) => databaseManager.FindInfo<BossInfo>(Get(name).NPCName.Name);

    protected override void OnFrame()
    {
        if (IsAnybodyAwaited()) Refresh();
        else refresh.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    private void Refresh()
    {
        foreach (var spot in spots)
        {
            if (spot.IsOnStage) continue;
            if (!IsDue(spot)) Dismiss(spot);
            else if (sectorManager.IsInActiveSector(spot.Point.Position))
            {
                if (!IsThere(spot) && (spot.IsExpected || DistanceToPlayer(spot) > SpawnActorDistanceThreshold)) Spawn(spot, spot.Point.Rotation);
                spot.IsExpected = false;
            }
        }
    }

    private bool IsAnybodyAwaited()
    {
        foreach (var spot in spots)
            if (spot is { IsExpected: true, IsOnStage: false } && IsDue(spot) && DistanceToPlayer(spot) <= SpawnActorDistanceThreshold) return true;
        return false;
    }

    /// <summary>Allows characters to appear in view after a teleport or at the start of a quest, as soon as the street is loaded.</summary>
    private void ExpectAll()
    {
        foreach (var spot in spots) spot.IsExpected = true;
    }

    private bool IsDue(Spot spot) => !spot.HasLeft && (spot.Spawn.During.Length == 0 || spot.Spawn.During.Contains(questId));

    private float DistanceToPlayer(Spot spot) => Vector3.Distance(spot.Point.Position, playerManager.GetPlayerPosition());

    private bool IsThere(Spot spot) => pedestrianManager.IsContainsParentId(spot.Guard) || npcManager.IsContainsParentId(spot.Guard);

    private bool IsAllRight(Spot spot) => pedestrianManager.IsContainsParentId(spot.Guard) || npcManager.IsNPCAllRight(spot.Guard);

    private void Spawn(Spot spot, Quaternion rotation)
        => spot.Guard = pedestrianManager.SpawnGuardNPCOnPoint(spot.Spawn.NPCName.Name, PlaceOf(spot).Position, rotation);

    /// <summary>His place, away from the walls behind and beside him if there is room on the other side.</summary>
    private Standpoint PlaceOf(Spot spot)
    {
        var place = spot.Point;
        foreach (float turn in AwayFromWalls)
        {
            var (chest, away) = (place.Position + Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, place.Rotation * Rotations.About(Vector3.UnitY, turn)));
            var wall = World.Physics.Ray(chest, -away, WallGap, MissionLayers.Structures(World.Layers));
            if (!wall.Found || World.Physics.Ray(chest, away, 2 * WallGap, MissionLayers.FixedGround(World.Layers)).Found) continue;
            place = place with { Position = place.Position + away * (WallGap - wall.Distance) };
        }
        return place;
    }

    private void Dismiss(Spot spot)
    {
        if (pedestrianManager.RemovePedestrianControl(spot.Guard, out var model) != null) poolManager.ReturnToPool(model);
        else npcManager.ForcedRemoveObjectByID(spot.Guard);
        spot.Guard = RuntimeIDUtils.UndefinedID;
    }

    private sealed record Spot(QuestActorSpawn Spawn, Standpoint Point)
    {
        /// <summary>The id of his guard.</summary>
        public int Guard { get; set; } = RuntimeIDUtils.UndefinedID;

        /// <summary>Whether he may appear close to the hero.</summary>
        public bool IsExpected { get; set; } = true;

        public bool HasLeft { get; set; }

        /// <summary>Figure that speaks in his talks, created for the first one.</summary>
        public StageFigure? Figure { get; set; }

        /// <summary>Whether the figure stands in for him. A cutscene may hide it for a while; nobody else comes to his place then.</summary>
        public bool IsOnStage { get; set; }
    }
}
