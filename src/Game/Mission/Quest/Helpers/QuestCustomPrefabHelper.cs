using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>A pickup that a quest has placed.</summary>
internal readonly record struct QuestItem(int Id, string Name, Vector3 Place);

/// <summary>Objects that a quest adds to the world.</summary>
internal sealed class QuestCustomPrefabHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    /// <summary>Share of its height by which a thing lifts the next one that lies on it.</summary>
    private const float Settled = 0.75f;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IObjectsOnSceneControlManager objectsOnSceneControlManager = null!;
    [Inject] private IQuestActors actors = null!;
    [Inject] private VehicleDepot depot = null!;

    private readonly Dictionary<(string Model, bool IsSolid), Template> templates = [];
    private readonly Dictionary<string, Template> scenes = [];
    private readonly List<SceneObject> spawnedPrefabInstances = [];
    private readonly List<QuestItem> pickups = [];

    /// <summary>What lies on the roof of the hero's vehicle, from below.</summary>
    private readonly List<SceneObject> load = [];

    private double loadedAt;

    private bool hasActorsOnStage;

    /// <summary>Items that lie there for the hero to fetch.</summary>
    public IReadOnlyList<QuestItem> Pickups => pickups;

    public SceneObject SpawnCustomPrefab(string model, bool isSolid, Standpoint point)
    {
        if (!templates.TryGetValue((model, isSolid), out var template)) templates[(model, isSolid)] = template = MakeTemplate(model, isSolid);
        return Spawn(template, point);
    }

    public void SpawnScene(string timeline, Standpoint point)
    {
        if (!scenes.TryGetValue(timeline, out var template))
            scenes[timeline] = template = new(timeline, stage => stage.Add(new TimelinePlayer
            {
                Timeline = stage.World.Timelines.Get(timeline), Runs = TimelineClock.Unscaled, Ground = MissionLayers.Land(stage.World.Layers),
            }));
        var player = Spawn(template, point).Get<TimelinePlayer>();
        foreach (var role in player.Timeline.Roles)
        {
            if (role.Model != null) continue;
            var thing = objectsOnSceneControlManager.FindPlayer(role.Name);
            if (thing == null && actors.FindFigure(role.Name, float.PositiveInfinity) is { } figure) (thing, hasActorsOnStage) = (figure.Object, true);
            player.Cast(role.Name, thing);
        }
        player.Play();
    }

    /// <summary>Puts a model on the roof of the hero's vehicle, on top of what lies there. It comes along if he takes another one.</summary>
    public void LoadVehicle(string model)
    {
        if (load.Count == 0) loadedAt = World.Clock.Now;
        load.Add(SpawnCustomPrefab(model, isSolid: false, new(playerManager.GetPlayerPosition(), Quaternion.Identity)));
    }

    public void UnloadVehicle()
    {
        while (load.Count > 0) RemovePrefab(load[^1]);
    }

    public override void UpdateProcess()
    {
        if (load.Count == 0) return;
        var vehicle = FindCarrier();
        foreach (var thing in load)
        {
            thing.IsActive = vehicle != null;
            // The next vehicle with the body of one that is gone must not come with its load.
            if (vehicle == null) thing.SetParent(null);
        }
        if (vehicle == null) return;
        var roof = vehicle.Model.Renderer;
        float height = roof.Model!.Bounds.Max.Y;
        foreach (var thing in load)
        {
            // Another holder of the vehicle shows it with another body.
            if (thing.Parent != roof.Object)
            {
                thing.SetParent(roof.Object);
                (thing.Transform.LocalPosition, thing.Transform.LocalRotation) = (new(0, height, 0), Quaternion.Identity);
            }
            height += thing.Get<ModelRenderer>().Model!.Bounds.Size.Y * Settled;
        }
    }

    public SceneObject Spawn(Template template, Standpoint point)
    {
        spawnedPrefabInstances.Add(poolManager.GetFromPool(template, point.Position, point.Rotation));
        return spawnedPrefabInstances[^1];
    }

    /// <summary>Puts down a pickup that waits for the hero, however far he goes, and returns its id.</summary>
    public int SpawnPickup(string pickupName, Standpoint point)
    {
        int id = pickupManager.CreatePickupNonConsumable(pickupName, 1, point.Position, point.Rotation,
            destroyIfOutVisibleRange: false, join: false);
        pickups.Add(new(id, pickupName, point.Position));
        return id;
    }

    public void RemovePickup(int id)
    {
        pickupManager.RemovePickup(id);
        RemoveItemById(id);
    }

    /// <summary>Forgets a pickup that the hero has taken.</summary>
    public override void RemoveItemById(int id) => pickups.RemoveAll(item => item.Id == id);

    public void RemovePrefab(SceneObject thing)
    {
        load.Remove(thing);
        if (spawnedPrefabInstances.Remove(thing) && thing.IsAlive) poolManager.ReturnToPool(thing);
    }

    public void RemoveScene(string timeline)
    {
        if (spawnedPrefabInstances.Find(thing => thing.Find<TimelinePlayer>()?.Timeline.Name == timeline) is { } scene) RemovePrefab(scene);
    }

    public void RemoveSpawnedPrefabs()
    {
        while (spawnedPrefabInstances.Count > 0) RemovePrefab(spawnedPrefabInstances[^1]);
    }

    public override void ResetHelper()
    {
        RemoveSpawnedPrefabs();
        while (pickups.Count > 0) RemovePickup(pickups[^1].Id);
        if (hasActorsOnStage) actors.ReturnToPlaces();
        hasActorsOnStage = false;
    }

    /// <summary>The vehicle that he has driven last since he was given the load; before that the one that the quest lends him, if it does.</summary>
    private VehicleContainer? FindCarrier()
    {
        VehicleContainer? last = null;
        foreach (var vehicle in depot.Shown)
            if (vehicle.Status.DrivenAt > (last?.Status.DrivenAt ?? double.NegativeInfinity)) last = vehicle;
        if (last?.Status.DrivenAt >= loadedAt) return last;
        foreach (var lent in Helpers.VehicleHelper.Vehicles)
            if (lent is { IsGone: false, Order.Group: VehicleGroup.Player } && depot.Find(lent.Id) is { } own) return own;
        return last;
    }

    private static Template MakeTemplate(string name, bool isSolid) => new(name, thing =>
    {
        var model = thing.World.Models.Get(name);
        thing.Add(new ModelRenderer { Model = model });
        if (isSolid) thing.Add(new BoxCollider { Centre = model.Bounds.Centre, Size = model.Bounds.Size });
    });
}
