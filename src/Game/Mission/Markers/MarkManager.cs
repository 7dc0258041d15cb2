/*
 * Keeps a list of the marks that are standing, each with its pooled instance and map icon.
 * SpawnMark and RemoveMark change the list, OnFrame sends the icons to the map again each frame,
 * and Find gives scripts a position from it.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Markers;

public enum MarkType { None = 0, MiniBoss = 1, ZombiePoliceBeacon = 2, Supplies = 3 }

/// <summary>Marks the place of an encounter with a beacon in the world and a marker on the map.</summary>
public interface IMarkManager : IBean
{
    /// <param name="id">The caller's own; it is also that of the map icon.</param>
    void SpawnMark(MarkType type, int id, Vector3 position);

    void RemoveMark(int id);
}

public sealed class MarkManager : Component, IMarkManager, IScriptTargets
{
    /// <summary>
    /// In order of spawning, which removal preserves, so the last entry is the newest, as Find
    /// expects.
    /// </summary>
    private readonly List<(int Id, SceneObject Instance, MapIconType Icon)> containers = [];

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IMapManager mapManager = null!;

    public void SpawnMark(MarkType type, int id, Vector3 position)
    {
        // None and unknown types throw before anything is taken from the pool. Supplies get a
        // beacon but no icon.
        var (template, icon) = type switch
        {
            MarkType.MiniBoss => (QuestMarkers.MiniBoss, MapIconType.BanditQuest),
            MarkType.ZombiePoliceBeacon => (QuestMarkers.PoliceBeacon, MapIconType.PoliceQuest),
            MarkType.Supplies => (QuestMarkers.Supplies, MapIconType.None),
            _ => throw new ArgumentException($"There is no MarkInfo with type {type}", nameof(type)),
        };
        containers.Add((id, poolManager.GetFromPool(template, position), icon));
    }

    public void RemoveMark(int id)
    {
        // An unknown id is ignored. If an id was spawned twice, one call removes only the older
        // mark.
        int index = containers.FindIndex(mark => mark.Id == id);
        if (index < 0) return;
        poolManager.ReturnToPool(containers[index].Instance);
        containers.RemoveAt(index);
    }

    /// <summary>Scripts go to the newest as "beacon".</summary>
    public Vector3? Find(string name) => name == "beacon" && containers.Count > 0 ? containers[^1].Instance.Transform.Position : null;

    protected override void OnFrame()
    {
        // Reads the position anew, so an icon follows its instance if that moves.
        foreach (var (id, instance, icon) in containers)
            if (icon != MapIconType.None) mapManager.SetMapIcon(id, icon, instance.Transform.Position, Quaternion.Identity);
    }
}
