/*
 * Files the components of one kind under the sector in which they stand when a location arrives,
 * and keeps a second list of those in active sectors. PostResolved subscribes to sector changes
 * and to locations; Take then fills the containers, and Activate and Deactivate keep the active
 * list in step. A thing that moves later stays filed under its first sector. A subclass that
 * overrides PostResolved must call the base, or nothing is registered.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>Registers the objects of one kind in a location, and tracks which of them are in active sectors.</summary>
public abstract class HelperManager<T> : Component, IBean, IPostResolved where T : Component
{
    private readonly Dictionary<int, List<T>> sectorContainers = [];
    private readonly List<T> allObjects = [];
    private readonly List<T> activeObjects = [];
    /// <summary>
    /// Mirrors the grid, not the location: Clear leaves it alone, because the next Take needs it to
    /// fill the active list.
    /// </summary>
    private readonly List<int> activeSectors = [];

    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    /// <summary>All things of the location, always up to date like <see cref="ActiveObjects"/>.</summary>
    public IReadOnlyList<T> AllObjects => allObjects;

    public IReadOnlyList<T> ActiveObjects => activeObjects;

    public virtual void PostResolved()
    {
        sectorManager.AddListener<SectorActivateEvent>(news => Activate(news.ReadOnlySectors), EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(news => Deactivate(news.ReadOnlySectors), EventContextType.Scene);
        // Events tell only of changes, so the sectors that are active already are fetched once.
        sectorManager.GetActiveSectors(activeSectors);
        loadSceneManager.OnLocation(location => Take(location.Find<SectorHelper<T>>()));
    }

    /// <summary>Whether a thing is active. It is not once it has left the sector in which it was placed.</summary>
    public bool ObjectIsActivated(T thing)
    {
        // The sector is that of the present position, but the container was filled at loading. A
        // thing filed under sector 5 that now stands in sector 6 is not found there, even if both
        // are active.
        int sector = sectorManager.GetSector(thing.Transform.Position);
        return activeSectors.Contains(sector) && sectorContainers.TryGetValue(sector, out var things) && things.Contains(thing);
    }

    public void GetObjectsInSector(int sector, List<T> listForFill)
    {
        listForFill.Clear();
        AddObjectsOf(sector, listForFill);
    }

    public void GetObjectsInSectors(IReadOnlyList<int> sectors, List<T> listForFill)
    {
        listForFill.Clear();
        for (int i = 0; i < sectors.Count; i++) AddObjectsOf(sectors[i], listForFill);
    }

    public void Clear()
    {
        sectorContainers.Clear();
        allObjects.Clear();
        activeObjects.Clear();
    }

    /// <summary>
    /// A location without a helper leaves the lists empty, and the hook for subclasses is not
    /// called.
    /// </summary>
    internal void Take(SectorHelper<T>? location)
    {
        Clear();
        if (location == null) return;
        // Empties the lists when the helper is destroyed, so that they do not hold on to things of
        // a location that is gone.
        location.OnDestroyAction = Clear;
        allObjects.AddRange(location.Elements);
        foreach (var thing in allObjects)
        {
            int sector = sectorManager.GetSector(thing.Transform.Position);
            if (!sectorContainers.TryGetValue(sector, out var things)) sectorContainers[sector] = things = [];
            things.Add(thing);
        }
        GetObjectsInSectors(activeSectors, activeObjects);
        UpdateSectorContainersHandler();
    }

    /// <summary>Takes over the things of a location.</summary>
    protected virtual void UpdateSectorContainersHandler() { }

    private void Activate(IReadOnlyList<int> sectors)
    {
        activeSectors.AddRange(sectors);
        // Appends without looking for duplicates, which relies on the event naming only sectors
        // that were not active before.
        for (int i = 0; i < sectors.Count; i++) AddObjectsOf(sectors[i], activeObjects);
    }

    private void Deactivate(IReadOnlyList<int> sectors)
    {
        for (int i = 0; i < sectors.Count; i++) activeSectors.Remove(sectors[i]);
        // Rebuilds the list from the sectors that remain, so the others have to be removed first.
        GetObjectsInSectors(activeSectors, activeObjects);
    }

    private void AddObjectsOf(int sector, List<T> list)
    {
        if (sectorContainers.TryGetValue(sector, out var things)) list.AddRange(things);
    }
}
