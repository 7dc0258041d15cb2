/*
 * Drops a crate above the point nearest to the hero and lets it be opened once, by his coming
 * close or by a hit. Init takes the crate from the pool and sets the mark; ProcessUpdate then
 * drives UpdatePosition through a timer, which refreshes the map, tests for opening and decides
 * when the encounter is over. Both ways of opening lead to StartDrop, which throws out the loot.
 * DeInit removes the marks and gives the crate back.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>A supply drop of the Reserve: a crate on a parachute, for whoever comes first.</summary>
public sealed class SuppliesRandomEncounterInfo : BaseRandomEncounterInfo
{
    public MarkType MarkType { get; init; }

    /// <summary>Seconds after the drop, and after the opening, at which the crate is gone.</summary>
    public float RemoveTime { get; init; }

    public float RemoveTimeAfterOpen { get; init; }

    /// <summary>Metres between hero and crate beyond which it is given up.</summary>
    public float RemoveDistance { get; init; }

    public Key<LootInfo> LootInfo { get; init; }

    public override BaseRandomEncounterController CreateController() => new SuppliesRandomEncounterController(this);
}

internal sealed class SuppliesRandomEncounterController : BaseRandomEncounterController
{
    private const float OpenDistance = 2, OpenDistanceForTransformer = 5, DeltaY = 3, SpawnHeight = 40, UpdatePeriod = 0.1f;

    /// <summary>Metres a second with which the loot flies out.</summary>
    private const float LeastSpeed = 5, MostSpeed = 20;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IMarkManager markManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRuntimeGeneratorID generatorId = null!;

    private readonly SuppliesRandomEncounterInfo info;
    private readonly SlowUpdateProc slowUpdateProc;
    private SuppliesModelHelper? currentSupplies;
    private Vector3 closestDropPointPosition;
    private int markId, mapMarkId;
    /// <summary>
    /// World time after which the crate may go, once its mouth is out of the camera's sight. Going
    /// beyond RemoveDistance ends the encounter without that test.
    /// </summary>
    private double removeAt;
    private bool opened, actual = true;

    public SuppliesRandomEncounterController(SuppliesRandomEncounterInfo info)
        => (this.info, slowUpdateProc) = (info, new(UpdatePosition, UpdatePeriod));

    public override Vector3? Place => closestDropPointPosition;

    public override void Init()
    {
        // The list pattern asks for at least one point, so a location without the component and
        // one with an empty array both end here, before anything is spawned.
        if (World.Scenes.FindComponent<SupplyDropPoints>() is not { Points: [_, ..] points })
        {
            actual = false;
            return;
        }
        closestDropPointPosition = points.MinBy(point => Vector3.DistanceSquared(point, playerManager.GetPlayerPosition()));
        var start = closestDropPointPosition + Vector3.UnitY * SpawnHeight;
        currentSupplies = poolManager.GetFromPool<SuppliesModelHelper>(SuppliesModelHelper.Template, start);
        // A crate from the pool may still be open from an earlier drop. Init resets that and gives
        // it the id by which hits find it.
        currentSupplies.Init(generatorId.GetUniqueID());
        soundManager.Play("Parachute/Open", start, 0);
        (markId, mapMarkId) = (generatorId.GetUniqueID(), generatorId.GetUniqueID());
        markManager.SpawnMark(info.MarkType, markId, start);
        removeAt = World.Clock.Now + info.RemoveTime;
    }

    public override void ProcessUpdate() => slowUpdateProc.ProceedOnFixedUpdate();

    public override bool IsActual() => actual;

    /// <summary>
    /// False once opened, so that further hits cannot bring out the loot again.
    /// </summary>
    public override bool HasObjectWithId(int id) => !opened && currentSupplies?.ID == id;

    public override void InteractWithObject(int id)
    {
        if (!HasObjectWithId(id)) return;
        // A hit may reach the crate in the air: this cuts off the parachute, and it falls by
        // gravity.
        currentSupplies!.Collide();
        StartDrop();
    }

    public override void DeInit()
    {
        mapManager.RemoveMapMark(mapMarkId);
        markManager.RemoveMark(markId);
        poolManager.ReturnToPool(currentSupplies);
    }

    private void UpdatePosition()
    {
        var hero = playerManager.GetPlayerPosition();
        float distance = Vector3.Distance(hero, closestDropPointPosition);
        // Marks on the map fade unless they are set again and again.
        mapManager.SetMapIcon(mapMarkId, MapIconType.QuestLine1, closestDropPointPosition, Quaternion.Identity);
        // The distance is to the drop point, not to the crate, so the hero may stand there while
        // it is still high up: at 12 metres above him nothing happens, at 3 it opens. The return
        // keeps it from being removed while he waits.
        if (!opened && distance < (playerManager.IsPlayerTransformer() ? OpenDistanceForTransformer : OpenDistance))
        {
            if (MathF.Abs(hero.Y - currentSupplies!.Transform.Position.Y) <= DeltaY) StartDrop();
            return;
        }
        // Whoever still looks at the crate does not see it vanish.
        if (distance > info.RemoveDistance || World.Clock.Now > removeAt && !cameraManager.Sees(currentSupplies!.Mouth)) actual = false;
    }

    private void StartDrop()
    {
        opened = true;
        // Opening can only bring the removal forward. With RemoveTime 100 and RemoveTimeAfterOpen
        // 20, a crate opened after 50 seconds may go at 70, but one opened after 90 still at 100.
        removeAt = Math.Min(removeAt, World.Clock.Now + info.RemoveTimeAfterOpen);
        currentSupplies!.StartOpenAnimation();
        soundManager.Play("Environment/LootableCrate", currentSupplies.Transform.Position, 0);
        foreach (var (item, amount) in databaseManager.GetInfo(info.LootInfo).GetDropLoot(Random))
        {
            var way = Random.OnSphere();
            // Turns downward directions up, so that nothing is thrown into the ground: (0.6, -0.8,
            // 0) at speed 10 becomes (6, 8, 0).
            pickupManager.CreatePickupFlyOut(item, amount, currentSupplies.Mouth, destroyIfOutVisibleRange: true,
                way with { Y = MathF.Abs(way.Y) } * Random.Range(LeastSpeed, MostSpeed), currentSupplies.Collider, join: false, isFind: true);
        }
    }
}
