/*
 * Switches small scenery on and off with the sector in which it stood when the location arrived.
 * InitStashing groups the scenery by sector and sets its first state; from then on the two sector
 * events toggle whole groups through ToggleSectorsObjects.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>Disables small scenery in inactive sectors.</summary>
[Singleton]
public sealed class StashManager : Component, IBean, IPostResolved
{
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private Dictionary<int, SceneObject[]> objectsMap = [];

    public void PostResolved()
    {
        sectorManager.AddListener<SectorActivateEvent>(news => ToggleSectorsObjects(news.ReadOnlySectors, true), EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(news => ToggleSectorsObjects(news.ReadOnlySectors, false), EventContextType.Scene);
        loadSceneManager.OnLocation(location => InitStashing(location.Find<SemiStaticBatchingHelper>()));
    }

    internal void InitStashing(SemiStaticBatchingHelper? location)
    {
        var scenery = location?.SectorStaticObjects ?? [];
        // Replaces the former map as a whole; without a helper the new one is empty, and later
        // events find nothing to toggle.
        objectsMap = scenery.GroupBy(thing => sectorManager.GetSector(thing.Transform.Position))
            .ToDictionary(stash => stash.Key, stash => stash.ToArray());
        // The events tell only of changes, so the state at loading has to be set here.
        foreach (var thing in scenery) thing.IsActive = sectorManager.IsInActiveSector(thing.Transform.Position);
    }

    private void ToggleSectorsObjects(IReadOnlyList<int> sectors, bool toggle)
    {
        // The map may still hold scenery that has been destroyed since, which must not be touched.
        for (int i = 0; i < sectors.Count; i++)
            foreach (var thing in objectsMap.GetValueOrDefault(sectors[i], []))
                if (thing.IsAlive) thing.IsActive = toggle;
    }
}
