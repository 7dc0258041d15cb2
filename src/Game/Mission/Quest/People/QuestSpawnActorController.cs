using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>The people of the story, by the names that content/quests/actors.json gives them.</summary>
public interface IQuestActors : IBean
{
    /// <summary>An error for an unknown name.</summary>
    QuestActorSpawn Get(string name);

    string GetModel(string name);

    /// <summary>His body, while he stands near the hero.</summary>
    StageFigure? FindFigure(string name);

    /// <summary>Tells which quest runs, if any: some people stand at their spots only during one.</summary>
    void Follow(string questId);

    /// <summary>Everybody stands at his spot again, as he did before a talk or a film.</summary>
    void ReturnToPlaces();
}

/// <summary>Keeps the people of the story standing at their spots while the hero is near.</summary>
public sealed class QuestSpawnActorController : Component, IQuestActors, IPostResolved
{
    /// <summary>Metres within which somebody appears, and beyond which he goes again.</summary>
    private const float NearDistance = 110, FarDistance = 130;

    private const float Radius = 0.28f, Height = 1.7f;

    private readonly List<Spot> spots = [];
    private readonly SlowUpdateProc refresh;

    [Inject] private BindoraContext context = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IQuestPlaces places = null!;

    private string questId = "";

    public QuestSpawnActorController() => refresh = new(Refresh, 0.5f);

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        foreach (var spawn in globalQuestManager.Book.Actors)
            if (spawn.GameMode == gameModeManager.CurrentGameMode() && spawn.Point is { } point) spots.Add(new(spawn, places.Locate(point)));
        World.Preload.Models(spots.Select(spot => GetModel(spot.Spawn.Name)));
        World.Preload.Machines(Acting.Machine);
    }, EventContextType.Scene);

    public QuestActorSpawn Get(string name)
        => globalQuestManager.Book.Actors.FirstOrDefault(spawn => spawn.Name == name) ?? throw new ArgumentException($"Wrong npc actor index: '{name}'.", nameof(name));

    public string GetModel(string name) => databaseManager.GetInfo<NPCInfo>(Get(name).NPCName.Name).ModelTemplate;

    public StageFigure? FindFigure(string name)
    {
        // The hero may have been teleported a moment ago.
        Refresh();
        return spots.Find(spot => spot.Spawn.Name == name)?.Figure;
    }

    public void Follow(string questId)
    {
        this.questId = questId;
        Refresh();
    }

    public void ReturnToPlaces()
    {
        foreach (var spot in spots) spot.Figure?.Put(spot.Point);
    }

    protected override void OnFrame() => refresh.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    private void Refresh()
    {
        foreach (var spot in spots)
        {
            float distance = Vector3.Distance(spot.Point.Position, playerManager.GetPlayerPosition());
            bool isDue = (spot.Spawn.During.Length == 0 || spot.Spawn.During.Contains(questId)) && distance < (spot.Figure == null ? NearDistance : FarDistance);
            if (isDue) spot.Figure ??= Spawn(spot);
            else
            {
                spot.Figure?.Object.Destroy();
                spot.Figure = null;
            }
        }
    }

    private StageFigure Spawn(Spot spot)
    {
        var figure = StageFigure.Create(Object, spot.Spawn.Name, context);
        figure.Object.Layer = World.Layers[MissionLayers.People];
        figure.Object.Add(new CapsuleCollider { Centre = new(0, Height / 2, 0), Height = Height, Radius = Radius });
        figure.Put(spot.Point);
        figure.ShowPerson(GetModel(spot.Spawn.Name));
        return figure;
    }

    private sealed record Spot(QuestActorSpawn Spawn, Standpoint Point)
    {
        public StageFigure? Figure { get; set; }
    }
}
