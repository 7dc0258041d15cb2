using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>Manages the target markers and projects them onto the screen. Add it after the camera, which has to move first.</summary>
[Singleton]
public sealed class TargetMarkManager : Component, ITargetMarkManager, IScriptTargets, IPostResolved
{
    /// <summary>Reference pixels that marks keep from the edges of the screen. At the lower one they stay above the line of the quest.</summary>
    private const float Offset = 45, LowerOffset = 215;

    /// <summary>Shares of the screen on both sides of its middle: in the first stands the hero, in the second a mark behind him keeps its side.</summary>
    private const float HeroShare = 0.15f, SideShare = 0.15f;

    private const float MarkTimeOut = 0.5f;

    /// <summary>Metres from which on the map shows the nearest of those whom a quest has marked as it shows a place: their own dots are small.</summary>
    private const int Afar = 60;

    private readonly Dictionary<int, TargetMarkContainer> markContainersByTargetID = [];
    private readonly List<TargetMarkContainer> markContainers = [];

    [Inject] private ICommonGameUIController uiController = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRuntimeGeneratorID idGenerator = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private Transform? defaultTarget;
    private Vector3 shift;
    private Vector3? defaultPoint, seenAt, userMarkCoords;
    private Vector3 defaultScreenPosition;
    private bool isDefaultHidden;
    private double lastTargetUpdateTime;
    private int mapMarkId, userMarkID;

    public IReadOnlyList<TargetMarkContainer> Marks => markContainers;

    public void PostResolved()
    {
        mapMarkId = idGenerator.GetUniqueID();
        mapManager.AddListener<UserMarkAssignedEvent>(news =>
        {
            (userMarkID, userMarkCoords) = (news.UserMarkId, news.TurnOfUserMark ? null : news.MarkCoords);
            if (news.TurnOfUserMark) RemoveTarget(userMarkID);
        }, EventContextType.Scene);
    }

    public void SetDefaultTarget(Transform target, Vector3 shift) => (defaultTarget, this.shift) = (target, shift);

    public void UpdateSetDefaultTargetPoint(Vector3 point, Vector3? seenAt = null, bool isHidden = false)
    {
        (defaultPoint, this.seenAt, isDefaultHidden, lastTargetUpdateTime) = (point, seenAt, isHidden, Clock.UnscaledNow);
        mapManager.SetMapIcon(mapMarkId, MapIconType.QuestTarget, point, Quaternion.Identity);
    }

    public void ClearDefaultTarget()
    {
        (defaultTarget, defaultPoint) = (null, null);
        uiController.ClearMark();
    }

    public void SetTarget(string targetType, int targetID, Vector3 position, Vector3 offset = default)
    {
        if (!markContainersByTargetID.TryGetValue(targetID, out var mark) || mark.MarkName != targetType)
        {
            RemoveTarget(targetID);
            mark = new(idGenerator.GetUniqueID(), targetID, offset, databaseManager.GetInfo<TargetMarkInfo>(targetType));
            markContainersByTargetID.Add(targetID, mark);
            markContainers.Add(mark);
            uiController.AddTargetMark(mark);
        }
        (mark.WorldPosition, mark.LastUpdateTime) = (position, Clock.Now);
    }

    public void RemoveTarget(string targetType, int targetID)
    {
        if (markContainersByTargetID.TryGetValue(targetID, out var mark) && mark.MarkName == targetType) RemoveTarget(targetID);
    }

    public void RemoveTarget(int targetID)
    {
        if (!markContainersByTargetID.Remove(targetID, out var mark)) return;
        markContainers.Remove(mark);
        uiController.RemoveTargetMark(mark);
    }

    public void SetAlarm(int targetID, Dye? colour, float? blowIn = null)
    {
        if (markContainersByTargetID.TryGetValue(targetID, out var mark)) (mark.Alarm, mark.BlowIn) = (colour, blowIn);
    }

    public void UpdateHealthBar(int targetID, float value)
    {
        if (markContainersByTargetID.TryGetValue(targetID, out var mark) && mark.TargetMarkInfo.Shape != MarkShape.Flag)
            mark.HealthPercent = value;
    }

    public int? FindEnemy(Vector3 from, Vector3 direction, float mostAngle, float within = float.PositiveInfinity)
    {
        int? found = null;
        foreach (var enemy in markContainers)
        {
            var way = enemy.WorldPosition - from;
            if (enemy.MarkName != TargetMarkType.EnemyTarget || way.Length() > within) continue;
            float angle = Vectors.Angle(direction, way);
            if (angle < mostAngle) (found, mostAngle) = (enemy.TargetID, angle);
        }
        return found;
    }

    public bool IsEnemy(int targetID) => markContainersByTargetID.TryGetValue(targetID, out var mark)
        && mark.MarkName is TargetMarkType.EnemyTarget or TargetMarkType.OpenEnemyTarget or TargetMarkType.HealthBarMark;

    public Vector3? GetPlace(int targetID) => markContainersByTargetID.TryGetValue(targetID, out var mark) ? mark.WorldPosition : null;

    /// <summary>Resolves "mark", where the quest or, without one, the map sends the hero, and "item", something that he is to pick up.</summary>
    public Vector3? Find(string name) => name switch
    {
        "mark" => defaultPoint ?? (gameConditionManager.IsQuestActive() ? null : userMarkCoords) ?? Find("item"),
        "item" => markContainers.Find(mark => mark.MarkName == TargetMarkType.QuestItemTarget)?.WorldPosition,
        _ => null,
    };

    protected override void OnLateFrame()
    {
        var player = playerManager.GetPlayerPosition();
        ShowDefaultMark(player);
        if (userMarkCoords is { } coords) SetTarget(TargetMarkType.PlayerMapMark, userMarkID, coords);

        for (int i = markContainers.Count - 1; i >= 0; i--)
        {
            var mark = markContainers[i];
            if (Clock.Now - mark.LastUpdateTime >= MarkTimeOut)
            {
                RemoveTarget(mark.TargetID);
                continue;
            }

            var point = mark.WorldPosition + mark.Offset;
            bool isWay = mark.TargetMarkInfo is { Shape: MarkShape.Flag } or { Shape: MarkShape.Sign, MapIconType: not MapIconType.None };
            mark.ScreenPosition = isWay ? FindPlaceOfWay(point, mark.ScreenPosition) : UpdateMarkerPosition(point);
            // At the edge it still leads to him.
            mark.IsOwnerGone = mark.ScreenPosition.Z > 0 && npcManager.IsLeftOut(mark.TargetID);
            mark.DistanceToPlayer = (int)Vector3.Distance(point, player);
            if (mark.TargetMarkInfo.MapIconType is var icon and not MapIconType.None)
                mapManager.SetMapIcon(mark.ID, icon, mark.WorldPosition, Quaternion.Identity);
        }
        if (defaultPoint == null && gameConditionManager.IsQuestActive() && FindNearestGoal() is { DistanceToPlayer: > Afar } goal)
            mapManager.SetMapIcon(mapMarkId, MapIconType.QuestTarget, goal.WorldPosition, Quaternion.Identity);
    }

    /// <summary>The nearest enemy, vehicle or thing that a quest has marked.</summary>
    private TargetMarkContainer? FindNearestGoal()
    {
        TargetMarkContainer? nearest = null;
        foreach (var mark in markContainers)
            if (mark.MarkName is TargetMarkType.EnemyTarget or TargetMarkType.Aerostat && !(mark.DistanceToPlayer >= nearest?.DistanceToPlayer)) nearest = mark;
        return nearest;
    }

    private void ShowDefaultMark(Vector3 player)
    {
        if (defaultTarget is { Object.IsAlive: true } target)
        {
            (defaultPoint, seenAt, isDefaultHidden, lastTargetUpdateTime) = (target.ShownPosition + shift, null, false, Clock.UnscaledNow);
            mapManager.SetMapIcon(mapMarkId, MapIconType.QuestTarget, target.Position, target.Rotation);
        }
        if (defaultPoint is not { } point) return;

        if (Clock.UnscaledNow - lastTargetUpdateTime > MarkTimeOut) ClearDefaultTarget();
        else if (isDefaultHidden) uiController.ClearMark();
        else
        {
            defaultScreenPosition = FindPlaceOfWay(seenAt ?? point, defaultScreenPosition);
            uiController.SetMarkPosition(defaultScreenPosition, (int)MathF.Round(Vector3.Distance(point, player)));
        }
    }

    /// <summary>
    /// The position of a marker that shows a way. At the lower edge it would lie across the hero or his car: what is behind goes to the side to which he
    /// has to turn, what is below him stands beside him, and what is high above him at the upper edge, also where the camera looks down.
    /// </summary>
    private Vector3 FindPlaceOfWay(Vector3 target, Vector3 before)
    {
        var (place, screen) = (UpdateMarkerPosition(target), World.Interface.Pixels);
        if (place.Z > 0) return place;
        float middle = screen.X / 2, beside = place.X - middle, depth = cameraManager.WorldToViewportPoint(target).Z;
        bool isLow = place.Y <= LowerOffset * World.Interface.Scale + 1;
        if (depth >= 0) return isLow ? place with { X = middle + MathF.CopySign(Math.Max(Math.Abs(beside), HeroShare * screen.X), beside) } : place;

        // Right behind him it would change sides all the time.
        float side = before.Z <= 0 && before.X > 0 && Math.Abs(beside) < SideShare * screen.X ? before.X - middle : beside;
        if (target - cameraManager.GetGameCameraPosition() is var way && way.Y > way.Flat().Length())
            return new(middle + MathF.CopySign(HeroShare * screen.X, side), screen.Y - Offset * World.Interface.Scale, 0);
        if (!isLow) return place with { Z = depth };
        return new(middle + MathF.CopySign(middle - Offset * World.Interface.Scale, side), place.Y, depth);
    }

    /// <summary>The marker's position on the screen, clamped to its edge. What is behind goes to the lower edge.</summary>
    private Vector3 UpdateMarkerPosition(Vector3 targetPos)
    {
        var (screen, view) = (World.Interface.Pixels, cameraManager.WorldToViewportPoint(targetPos));
        var point = (view.Z < 0 ? new Vector2(1 - view.X, 0) : new(view.X, view.Y)) * screen;
        var (middle, way) = (screen / 2, point - screen / 2);
        var beyond = Vector2.Abs(way) / (middle - new Vector2(Offset, way.Y < 0 ? LowerOffset : Offset) * World.Interface.Scale);
        float most = Math.Max(beyond.X, beyond.Y);
        return most > 1 ? new(middle + way / most, 0) : new(point, view.Z);
    }
}
