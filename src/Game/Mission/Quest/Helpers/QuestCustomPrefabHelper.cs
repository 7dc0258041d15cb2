using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Things that a quest puts into the world.</summary>
internal sealed class QuestCustomPrefabHelper(QuestReferencesContainer refs) : Helper
{
    private readonly Dictionary<(string Model, bool IsSolid), Template> templates = [];
    private readonly List<SceneObject> spawnedPrefabInstances = [];
    private readonly List<int> pickups = [];

    public void SpawnCustomPrefab(string model, bool isSolid, Standpoint point)
    {
        if (!templates.TryGetValue((model, isSolid), out var template)) templates[(model, isSolid)] = template = MakeTemplate(model, isSolid);
        spawnedPrefabInstances.Add(refs.PoolManagerInstance.GetFromPool(template, point.Position, point.Rotation));
    }

    /// <summary>Answers the id of a pickup that waits for the hero, however far he goes.</summary>
    public int SpawnPickup(string pickupName, Standpoint point)
    {
        pickups.Add(refs.PickupManagerInstance.CreatePickupNonConsumable(pickupName, 1, point.Position, point.Rotation, destroyIfOutVisibleRange: false, join: false));
        return pickups[^1];
    }

    public void RemoveSpawnedPrefabs()
    {
        foreach (var thing in spawnedPrefabInstances)
            if (thing.IsAlive) refs.PoolManagerInstance.ReturnToPool(thing);
        spawnedPrefabInstances.Clear();
    }

    public override void ResetHelper()
    {
        RemoveSpawnedPrefabs();
        foreach (int id in pickups) refs.PickupManagerInstance.RemovePickup(id);
        pickups.Clear();
    }

    private static Template MakeTemplate(string name, bool isSolid) => new(name, thing =>
    {
        var model = thing.World.Models.Get(name);
        thing.Add(new ModelRenderer { Model = model });
        if (isSolid) thing.Add(new BoxCollider { Centre = model.Bounds.Centre, Size = model.Bounds.Size });
    });
}
