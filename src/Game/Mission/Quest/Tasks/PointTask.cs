using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>The base of tasks with a destination: a marker there, a route on the map and the target marker.</summary>
internal abstract class PointTask(QuestData data, float usualRadius, Template? reachPointPrefab) : AbstractTask(data)
{
    /// <summary>Metres that count as "there" where a file says nothing.</summary>
    protected const float OnFoot = 2, ByCar = 6;

    /// <summary>Metres of height that make a way lead down.</summary>
    protected const float Storey = 2.5f;

    /// <summary>Metres from a place on the way at which he has passed it.</summary>
    private const float Passing = 5;

    /// <summary>Slope of the steepest look up, on foot, and that from which on he need not step back any farther.</summary>
    private const float SteepestLook = 0.84f, EasyLook = 0.72f;

    private static readonly Vector3 DefaultTargetShift = Vector3.UnitY;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    private readonly QuestPoint at = data.Point("at");
    private readonly float radiusPointDetect = data.Span("radiusPointDetect", usualRadius);

    /// <summary>Places by which the way leads, such as a gate. They are only shown: whoever knows another way need not come by.</summary>
    private readonly QuestPoint[] by = data.Points("by");

    /// <summary>Where a point high above can be seen from. Whoever stands too close below it is led back there.</summary>
    private readonly QuestPoint? seenFrom = data.FindPoint("seenFrom");

    private Vector3[] way = [];
    private Vector3? viewpoint;
    private int passed;
    private SceneObject? reachPointGO;
    private bool isShown;

    protected Standpoint Point { get; private set; }

    /// <summary>Whether the flag stands where he can see the point from, and not at the point.</summary>
    protected bool IsLedBack { get; private set; }

    protected bool IsDriving => playerManager.IsPlayerCarDrive();

    /// <summary>Whether his body is still in a leap or bends its knees after one.</summary>
    protected bool IsLeaping => playerManager.GetCurrentPlayerPresenter().GetAnimator().State().Name is var pose
        && (pose == "Air" || pose.StartsWith("Land", StringComparison.Ordinal));

    public override void UpdateProcess()
    {
        if (!isShown) return;
        while (passed < way.Length - 1 && IsPast(way[passed], way[passed + 1])) gpsManager.SetNewDestination(way[++passed], GpsLineType.QuestMark);
        IsLedBack = viewpoint != null && IsOverhead(way[passed]);
        targetMarkManager.UpdateSetDefaultTargetPoint((IsLedBack ? viewpoint!.Value : way[passed]) + DefaultTargetShift);
    }

    protected bool IsAtPoint(Vector3 position) => Vector3.Distance(position, Point.Position) <= radiusPointDetect;

    protected override void SetUpTask()
    {
        (Point, isShown, passed, IsLedBack) = (Locate(at), true, 0, false);
        viewpoint = seenFrom is { } place ? Locate(place).Position : null;
        way = [.. by.Select(place => Locate(place).Position), Point.Position];
        gpsManager.SetNewDestination(way[0], GpsLineType.QuestMark);
        if (reachPointPrefab != null) reachPointGO = poolManager.GetFromPool(reachPointPrefab, Point.Position, Point.Rotation);
    }

    protected override void ClearTask()
    {
        if (!isShown) return;
        poolManager.ReturnToPool(reachPointGO);
        gpsManager.DeleteDestination(GpsLineType.QuestMark);
        targetMarkManager.ClearDefaultTarget();
        (reachPointGO, isShown) = (null, false);
    }

    private bool IsOverhead(Vector3 place) => place.Y - PlayerPosition.Y > (IsLedBack ? EasyLook : SteepestLook) * (place - PlayerPosition).Flat().Length();

    private bool IsPast(Vector3 place, Vector3 next)
    {
        var here = PlayerPosition;
        return Vector3.Distance(here, place) < Passing || (IsBelow(here) && IsBelow(Point.Position))
            || (!IsBelow(next) && Vector3.Distance(here, next) < Vector3.Distance(place, next));

        bool IsBelow(Vector3 other) => place.Y - other.Y > Storey;
    }
}
