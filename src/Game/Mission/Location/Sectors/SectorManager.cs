/*
 * Works out at intervals which cells of the grid are active, and tells listeners what has changed.
 * OnStep drives a slow timer whose tick, SlowProcUpdate, measures the target's speed, sets the
 * next interval, rebuilds the active sectors with their weights and raises the events. Queries
 * between ticks answer from the last result. Questions about single positions and world limits go
 * straight to the configuration. PostResolved must run before the first tick, since speed is
 * measured from the position it stores.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Location.Sectors;

/// <summary>
/// Keeps the sectors round the target active. They fill an ellipse of constant area that stretches ahead as the target speeds up, joined
/// with a circle round the target.
/// </summary>
[Singleton]
public sealed class SectorManager : Component, ISectorManager, IPostResolved
{
    /// <summary>Speed at which the ellipse is fully stretched, in metres a second.</summary>
    private const float MaxVelocity = 20;

    /// <summary>Speed below which one counts as standing still.</summary>
    private const float VelocityMinSpeed = 0.1f;

    /// <summary>Least weight of a sector, without which the one in the focus could never be drawn.</summary>
    private const float LeastWeight = 0.01f;

    [Inject] private readonly ICameraManager cameraManager = null!;

    private readonly EventController<SectorEvent, SectorEventParameters> eventController = new();
    /// <summary>
    /// Weight of each active sector, in the order of activation, which the weighted draw walks
    /// through by index.
    /// </summary>
    private readonly OrderedDictionary<int, float> activeSectors = [];
    private readonly List<int> prevActiveSectors = [];
    private readonly List<int> sectorsAround = [];
    private readonly List<int> changed = [];
    private readonly OrderedDictionary<Transform, float> additionalTrackedTransforms = [];
    private readonly SlowUpdateProc slowUpdateProc;
    /// <summary>
    /// Must equal the sum of the weights in activeSectors, or the draw is skewed; Activate keeps it
    /// so.
    /// </summary>
    private float activeSectorsWeight;
    private int targetSector;
    private Vector3 targetXZVelocity;
    private Vector3 lastTargetPosition;
    /// <summary>
    /// Starts on, so that the first tick fills the sectors even if the target stands still.
    /// </summary>
    private bool forceUpdate = true;
    private bool toldOutside;

    private RandomSource Random => field ??= World.RandomFor("Sectors");

    public SectorManager() => slowUpdateProc = new(SlowProcUpdate, 1);

    public required SectorManagerConfig Config { get; init; }

    /// <summary>Area of the ellipse, in square metres.</summary>
    public float ActiveArea { get; init; } = 30000;

    public float PlayerConstAreaRadius { get; init; } = 70;

    /// <summary>Seconds between two looks while the target rests.</summary>
    public float SectorUpdateTime { get; init; } = 2;

    /// <summary>How much sooner it looks again for each metre a second.</summary>
    public float SectorUpdateTimeSpeedFactor { get; init; } = 0.2f;

    EventController<SectorEvent, SectorEventParameters> IEventController<SectorEvent, SectorEventParameters>.Events => eventController;

    public void PostResolved()
    {
        lastTargetPosition = TargetPosition();
        targetSector = GetSector(lastTargetPosition);
    }

    public bool IsInActiveSector(Vector3 position, out bool outOfSector) => activeSectors.ContainsKey(GetSector(position, out outOfSector));

    public bool IsInActiveSector(Vector3 position) => IsInActiveSector(position, out _);

    public int GetSector(Vector3 position, out bool outOfSector) => Config.GetSector(position, out _, out _, out outOfSector);

    public int GetSector(Vector3 position) => GetSector(position, out _);

    public int GetSectorCount() => Config.SectorCount;

    public int RandomPrioritySector()
    {
        // Walks the running sum until it reaches the drawn number. With weights 0.5, 1 and 0.5, a
        // draw of 1.2 passes the first and stops at the second, where the sum is 1.5. The target's
        // own sector is the answer if none is active or rounding leaves the sum just short.
        float drawn = Random.Range(0, activeSectorsWeight), sum = 0;
        for (int i = 0; i < activeSectors.Count; i++)
        {
            var (sector, weight) = activeSectors.GetAt(i);
            sum += weight;
            if (drawn <= sum) return sector;
        }
        return targetSector;
    }

    public void GetActiveSectors(List<int> listForFill)
    {
        listForFill.Clear();
        for (int i = 0; i < activeSectors.Count; i++) listForFill.Add(activeSectors.GetAt(i).Key);
    }

    public void NonAllocCalculateSectorsAround(Vector3 position, float boxHalfSize, List<int> resultIndex)
    {
        // The list is not cleared, and both end cells are included. With cells of 30 metres from a
        // grid start at 0, a half size of 45 round 100 spans 55 to 145, which is cells 1 to 4 on
        // that axis.
        var (fromX, fromZ) = CellOf(position - new Vector3(boxHalfSize));
        var (toX, toZ) = CellOf(position + new Vector3(boxHalfSize));
        for (int x = fromX; x <= toX; x++)
            for (int z = fromZ; z <= toZ; z++) resultIndex.Add(Config.SectorByCoords(x, z));
    }

    /// <summary>
    /// While the camera follows nothing, the last known position stands in, so the target seems to
    /// rest there.
    /// </summary>
    public Vector3 TargetPosition() => cameraManager.GetFollowTarget()?.Position ?? lastTargetPosition;

    public Vector3 GetSectorCenter(int sector) => Config.CenterOf(sector);

    public void AddAdditionalTrackTransform(Transform trackTransform, float radius)
    {
        // A transform can be tracked only once at a time, as adding a key twice throws. The new
        // sectors become active at the next tick, which the flag forces even if the target rests.
        additionalTrackedTransforms.Add(trackTransform, radius);
        forceUpdate = true;
    }

    public void RemoveAdditionalTrackTransform(Transform trackTransform, float radius)
    {
        additionalTrackedTransforms.Remove(trackTransform);
        forceUpdate = true;
    }

    /// <summary>
    /// Runs the tick at once, but under its usual rule: a resting target keeps its sectors unless
    /// an update is forced.
    /// </summary>
    public void UpdateActiveSectorsNow() => slowUpdateProc.CallTick(resetTimer: true);

    public bool IsGameZone(Vector3 position) => Config.IsGameZone(position);

    public bool IsTeleportZone(Vector3 position) => Config.IsTeleportZone(position);

    public bool OutOfWorldLimit(Vector3 position) => Config.OutOfWorldLimit(position);

    public void ClampPosByWorldLimit(Vector3 position, Vector3 safePoint, out Vector3 newPosition, out Quaternion newRotation)
        => Config.ClampPosByWorldLimit(position, safePoint, out newPosition, out newRotation);

    public Vector3 ClampPosByWorldLimit(Vector3 position) => Config.ClampPosByWorldLimit(position);

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private (int X, int Z) CellOf(Vector3 position)
    {
        var cell = (position - Config.StartPointOfSectorGrid) / Config.SectorSize;
        // Rounds down instead of towards zero, so that a position half a cell before the grid
        // gives -1 and not cell 0.
        return ((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Z));
    }

    private void SlowProcUpdate()
    {
        var now = TargetPosition();
        float passed = slowUpdateProc.DeltaTime;
        // Two looks within one step keep the speed that was measured first.
        if (passed > 0) targetXZVelocity = (now - lastTargetPosition).Flat() / passed;
        lastTargetPosition = now;
        float speed = targetXZVelocity.Length();
        // Looks more often the faster the target goes: with the default values every 2 seconds at
        // rest, and every 0.4 seconds at 20 metres a second, as 2 / (1 + 20 * 0.2).
        slowUpdateProc.UpdateTime = SectorUpdateTime / (1 + speed * SectorUpdateTimeSpeedFactor);
        if (!forceUpdate && speed < VelocityMinSpeed) return;
        forceUpdate = false;
        targetSector = GetSector(now, out bool isOutside);
        if (isOutside && !toldOutside) World.Log.Warn($"{this}: the target has left the grid at {now}.");
        // Remembered so that the warning comes once for each time the target leaves, not at each
        // tick.
        toldOutside = isOutside;
        UpdateSectors(new(now, targetXZVelocity, ActiveArea, PlayerConstAreaRadius, MaxVelocity));
        TellChanges();
    }

    private void UpdateSectors(in ActiveShape shape)
    {
        // The old sectors must be copied before the clearing, because TellChanges compares the
        // two.
        GetActiveSectors(prevActiveSectors);
        activeSectors.Clear();
        activeSectorsWeight = 0;
        FindSectorsAround(shape.Target, shape.Reach);
        // The weight is the distance from the focus ahead. At full speed with the default area
        // that focus lies about 222 metres ahead, so a sector at the target weighs about 1.7 and
        // one at the focus gets the least weight.
        foreach (int sector in sectorsAround)
            if (shape.Contains(Config.CenterOf(sector), out float weight)) Activate(sector, MathF.Max(weight, LeastWeight));
        for (int i = 0; i < additionalTrackedTransforms.Count; i++)
        {
            var (tracked, radius) = additionalTrackedTransforms.GetAt(i);
            FindSectorsAround(tracked.Position, radius);
            foreach (int sector in sectorsAround)
                if (Vector3.Distance(Config.CenterOf(sector), tracked.Position) <= radius) Activate(sector, 1);
        }
    }

    private void FindSectorsAround(Vector3 position, float reach)
    {
        // An ellipse reaches furthest ahead of its target: twice as far as from its middle.
        sectorsAround.Clear();
        // At full speed the default ellipse has a half length of about 132 metres and ends about
        // 243 metres ahead, within the 265 searched here. The square only gathers candidates; the
        // callers test each centre.
        NonAllocCalculateSectorsAround(position, 2 * reach, sectorsAround);
        sectorsAround.RemoveAll(static sector => sector < 0);
    }

    private void Activate(int sector, float weight)
    {
        // Takes off the weight that the sector had, so that overlapping areas count once. Going
        // from 0.4 to 1 adds 0.6 to the sum.
        activeSectorsWeight += weight - activeSectors.GetValueOrDefault(sector);
        activeSectors[sector] = weight;
    }

    private void TellChanges()
    {
        changed.Clear();
        for (int i = 0; i < activeSectors.Count; i++)
            if (!prevActiveSectors.Contains(activeSectors.GetAt(i).Key)) changed.Add(activeSectors.GetAt(i).Key);
        // Both arrays are fresh copies, since listeners may keep them while the shared list is
        // used again. They are complete before the first event is raised, and listeners already
        // see the new active sectors when they ask.
        int[] activated = [.. changed];
        changed.Clear();
        foreach (int sector in prevActiveSectors)
            if (!activeSectors.ContainsKey(sector)) changed.Add(sector);
        int[] deactivated = [.. changed];
        if (activated.Length > 0) eventController.RaiseEvent<SectorActivateEvent>(new(activated));
        if (deactivated.Length > 0) eventController.RaiseEvent<SectorDeactivateEvent>(new(deactivated));
    }
}
