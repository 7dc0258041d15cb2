using Halyard.Engine.Objects;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Things that a quest puts into the world.</summary>
internal sealed class QuestCustomPrefabHelper(QuestReferencesContainer refs) : Helper
{
    private readonly List<SceneObject> spawnedPrefabInstances = [];

    public SceneObject SpawnCustomPrefab(Template spawnedPrefab, Standpoint point)
    {
        var thing = refs.PoolManagerInstance.GetFromPool(spawnedPrefab, point.Position, point.Rotation);
        spawnedPrefabInstances.Add(thing);
        return thing;
    }

    public void RemoveSpawnedPrefabs()
    {
        foreach (var thing in spawnedPrefabInstances)
            if (thing.IsAlive) refs.PoolManagerInstance.ReturnToPool(thing);
        spawnedPrefabInstances.Clear();
    }

    public override void ResetHelper() => RemoveSpawnedPrefabs();
}
