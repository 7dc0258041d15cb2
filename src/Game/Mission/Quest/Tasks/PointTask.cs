using System.Numerics;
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

    private static readonly Vector3 DefaultTargetShift = Vector3.UnitY;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    private readonly QuestPoint at = data.Point("at");
    private readonly float radiusPointDetect = data.Span("radiusPointDetect", usualRadius);
    private SceneObject? reachPointGO;
    private bool isShown;

    protected Standpoint Point { get; private set; }

    protected bool IsDriving => playerManager.IsPlayerCarDrive();

    public override void UpdateProcess()
    {
        if (isShown) targetMarkManager.UpdateSetDefaultTargetPoint(Point.Position + DefaultTargetShift);
    }

    protected bool IsAtPoint(Vector3 position) => Vector3.Distance(position, Point.Position) <= radiusPointDetect;

    protected override void SetUpTask()
    {
        (Point, isShown) = (Locate(at), true);
        gpsManager.SetNewDestination(Point.Position, GpsLineType.QuestMark);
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
}
