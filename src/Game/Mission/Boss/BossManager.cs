using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Boss.Behaviour;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Boss;

/// <summary>Owns the fighting bosses, and handles all damage to them.</summary>
[Singleton]
internal sealed class BossManager : Component, IBossManager, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager, IKickableManager,
    IVoidZoneReactable, IRopeDraggableManager, ICollisionEnterManager, IStatusEffectReceiverManager, IMeleeTargetHolder, IAttackers
{
    /// <summary>Seconds after which a quest hears that a boss was beaten.</summary>
    private const float AfterDeathLifeTime = 5;

    /// <summary>Seconds in which one sees him go down before a word is said of the victory.</summary>
    public const float FallSeconds = 2.4f;

    /// <summary>Metres between his head and the mark over it.</summary>
    private const float MarkClearance = 0.3f;

    /// <summary>The same above a bone that has to be hit, and the height in the picture above which no mark goes, as a share.</summary>
    private const float OverBone = 1.6f, HighestMark = 0.84f;

    /// <summary>Strength of his reaction to a bullet; 1 is that to a blow.</summary>
    private const float ShotJolt = 0.4f;

    /// <summary>The same for a blow that staggers.</summary>
    private const float StaggeringJolt = 2.8f;

    /// <summary>The same for the lightest blow, and for one at his guard.</summary>
    private const float BlowJolt = 1.6f, GuardedJolt = 1;

    /// <summary>Balance damage of a blow that moves him twice as far as one without any.</summary>
    private const float Hefty = 100;

    /// <summary>Metres a second at which such a blow shoves somebody of flesh and blood; he slides back by about a tenth of it.</summary>
    private const float StaggeringShove = 3;

    private const float LootYOffset = 1, LootMinForce = 1, LootMaxForce = 4;

    /// <summary>Effect of a machine that gives up.</summary>
    private readonly SimplePointVFXParameters robotEnd = new(VisualEffectType.RobotDeadHigh);

    /// <summary>Who was beaten as the last one, until his fall has been seen.</summary>
    private BossContainer? lastFalling;

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private BehaviourLibrary<BossBehaviourController> behaviours = null!;
    [Inject] private BossHitEffects hitEffects = null!;
    [Inject] private BossStatusEffects statusEffects = null!;
    [Inject] private BossHealth health = null!;
    [Inject] private BossFollowing following = null!;
    [Inject] private FinalBlow finalBlow = null!;
    [Inject] private FightTurns fightTurns = null!;

    /// <summary>Bosses in the order of their arrival.</summary>
    private readonly List<BossContainer> containers = [];
    private readonly ParentedVFXParameters castEffect = new();

    public IReadOnlyList<BossContainer> Containers => containers;

    public int SpawnBoss(Key<BossInfo> bossName, Vector3 pos, Quaternion rot)
    {
        var info = databaseManager.GetInfo(bossName);
        var status = new BossStatus(runtimeGeneratorID.GetUniqueID(), info);
        var presenter = poolManager.GetFromPool<BossPresenter>(BossPresenter.Template, pos, rot);
        presenter.Setup(poolManager, universalDialer, status);

        BossWeaponConfig[] weapons = [.. info.UsedWeapons.Select(databaseManager.GetInfo)
            .Select(settings => new BossWeaponConfig(new(databaseManager.GetInfo(settings.WeaponName)), settings))];
        SpecialMoveConfig[] moves = [.. info.SpecialMoves.Select(databaseManager.GetInfo)];
        var controller = context.InjectDependenciesTo(info.ChangesModel ? new CoffinBossController(status, presenter, weapons, moves)
            : new BaseBossController(status, presenter, weapons, moves));
        var behaviour = new BossBehaviourController(controller, Clock);
        behaviour.SetBehaviourGraph(behaviours[info.BehaviourGraph]);
        var boss = new BossContainer(status, presenter, controller, behaviour, info.Resists.IsNone ? null : databaseManager.GetInfo(info.Resists));
        containers.Add(boss);
        // A beaten one stays for as long as the camera sees his body.
        if (FindOther(boss) == null) ShowHealth(boss);
        return boss.Id;
    }

    public void RemoveBoss(int id)
    {
        if (Find(id) is { } boss) Remove(boss);
    }

    public void EndFight(int id)
    {
        if (Find(id) is { } boss) following.End(boss, falls: false);
    }

    public void ExpectEnd(int id, float healthPercent)
    {
        if (Find(id) is { } boss) boss.Status.GivesUpAt = healthPercent / 100;
    }

    public bool HasGivenUp(int id) => Find(id) is { Status.HasGivenUp: true };

    public bool IsBeaten(int id) => Find(id) is { Status.CurrentHP: <= 0 };

    public Vector3? GetBossPosition(int id) => Find(id)?.Place.Position;

    public void PlayEffect(string effect, Transform parent)
    {
        castEffect.Set(effect, parent);
        vfxManager.PlayEffect(castEffect);
    }

    public Transform? FindBoss(BossInfo info) => containers.Find(boss => boss.Info == info)?.Place;

    public NPCTarget FindTarget(Vector3 place, float within)
    {
        var (nearest, closest) = (default(NPCTarget), within);
        foreach (var boss in containers)
        {
            if (!boss.Status.Fights || Vector3.Distance(boss.Place.Position, place) is var distance && distance > closest) continue;
            (nearest, closest) = (new(boss.Id, boss.Place, Vector3.UnitY * (boss.Chest.Y - boss.Place.Position.Y), FractionType.None, NPCTargetState.Active), distance);
        }
        return nearest;
    }

    /// <summary>Whether a boss stands near the hero, whom alone he fights.</summary>
    public bool HasAttacker(int target, Vector3 place, float distance)
        => target == playerManager.GetPlayerID() && FindTarget(place, distance).TargetState == NPCTargetState.Active;

    public void AddAttackers(int target, Vector3 place, float distance, List<Vector3> places)
    {
        if (target != playerManager.GetPlayerID()) return;
        foreach (var boss in containers)
            if (boss.Status.Fights && Vector3.Distance(boss.Place.Position, place) < distance) places.Add(boss.Place.Position);
    }

    public BossContainer? Find(int id)
    {
        foreach (var boss in containers)
            if (boss.Id == id) return boss;
        return null;
    }

    public void Hit(HitParams hitParams)
    {
        if (Find(hitParams.OwnerId) is not { } boss) return;
        if (boss.Status.Fights)
        {
            hitEffects.Show(boss, hitParams);
            if (hitParams is { Damage: > 0, DamageType: DamageType.Bullet or DamageType.Energy })
                boss.Presenter.Model.Jolt(hitParams.HitPos, hitParams.HitDir, ShotJolt);
        }

        DamageBoss(boss, hitParams.Damage, hitParams.DamageType);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { Status.Fights: true };

    public void HitMelee(HitParams hitParams)
    {
        if (Find(hitParams.OwnerId) is not { } boss) return;
        if (hitParams.Damage > 0 && boss.Status.Fights)
        {
            hitEffects.Show(boss, hitParams);
            if (boss.IsGuarded && hitParams.OtherId == playerManager.GetPlayerID()) commonGameView.ActivateTip(TipType.GuardedBoss);
            bool staggers = hitParams.IsContainsOptionalCondition(HitCondition.Staggers);
            float jolt = (boss.IsGuarded ? GuardedJolt : BlowJolt) + MathF.Min(hitParams.EquilibriumDamage / Hefty, 1);
            boss.Presenter.Model.Jolt(hitParams.HitPos, hitParams.HitDir, staggers ? StaggeringJolt : jolt);
            boss.Presenter.Model.Animator.HitStop(staggers ? HumanoidFightController.LastBlowStop : HumanoidFightController.HitStop);
            if (staggers && boss.Info.HittableType == HittableType.Blood)
                boss.Presenter.Model.Animator.Push(hitParams.HitDir.Flat().Unit() * StaggeringShove);
        }

        DamageBoss(boss, hitParams.Damage, hitParams.DamageType);
    }

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions) => DamageBoss(Find(id), damage, damageType);

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (Find(id) is not { } boss) return;
        boss.Status.LastKickTime = Clock.Now;
        boss.Presenter.Model.Jolt(kickPos, kickDir, StaggeringJolt);
        DamageBoss(boss, parameters.Damage, DamageType.Blunt);
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
        => DamageBoss(Find(targetID), damage, damageType);

    /// <summary>Does nothing: a boss can't be dragged.</summary>
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) { }

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (Find(ownerID) is { Status.IsDead: false } boss) boss.Controller.HandleBodyContact(otherID);
    }

    /// <summary>Applies the visible part of a status effect; ice and dancing do not work on a boss.</summary>
    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (Find(stuff.TargetID) is { } boss) statusEffects.Update(boss, stuff);
    }

    public bool RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (Find(stuff.TargetID) is { } boss) statusEffects.Remove(boss, stuff);
        return true;
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => Find(id) is not { } boss || statusEffects.IsIgnored(boss, effectType);

    public EntityType GetTargetType() => EntityType.Boss;

    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var boss in containers)
            if (boss.Status.Fights) presenters.Add(boss.Id, boss.Presenter);
    }

    public Transform? GetTargetTransform(int id) => Find(id)?.Place;

    public bool IsContainsParentId(int id) => Find(id) != null;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(containers, center, radius, withIDs);

    public Vector3 GetInstancePosition(int id) => Find(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    /// <summary>Takes his resistances off the damage. Somebody who has given up is spared.</summary>
    internal void DamageBoss(BossContainer? boss, float damage, DamageType damageType)
    {
        if (boss is not { Status.HasGivenUp: false }) return;
        damage = boss.Resisted(damageType, damage) * boss.Controller.DamageTaken;
        (boss.Status.LastDamage, boss.Status.LastDamageTime) = (damage, Clock.Now);
        Weaken(boss, damage);
    }

    /// <summary>Takes health from a boss, past his resistances.</summary>
    internal void Weaken(BossContainer boss, float damage)
    {
        var status = boss.Status;
        status.Lose(damage);
        if (damage > 0) boss.Controller.Startle();
        ShowHealth(boss);
        factManager.SendEvent(new HitBossContainer(status.CurrentHP * 100 / boss.Info.MaxHealth));
        if (status.CurrentHP > 0 || status.IsDead) return;
        (status.IsDead, status.DieTime) = (true, Clock.Now);
        boss.Controller.BossDie();
        finalBlow.Show();
        if (FindOther(boss) is { } next) ShowHealth(next);
        else
        {
            // An empty bar would ask for another blow.
            health.Hide();
            lastFalling = boss;
        }
        following.End(boss, falls: true);
        if (boss.Info.HittableType == HittableType.Mechanism)
        {
            robotEnd.Set(boss.Chest);
            vfxManager.EmitEffect(robotEnd);
        }
        if (!boss.Info.LootInfo.IsNone)
            pickupManager.DropLoot(databaseManager.GetInfo(boss.Info.LootInfo), boss.Place.Position, LootYOffset, LootMinForce, LootMaxForce);
    }

    protected override void OnStep()
    {
        for (int i = containers.Count - 1; i >= 0; i--)
        {
            // A quest that hears of a victory may take others away.
            if (i >= containers.Count) continue;
            var boss = containers[i];
            if (boss.Status.IsDead) Leave(boss);
            // The hero is far away and has the ground with him; the boss waits for both in his sleep.
            else if (World.Companion<LocationGround>().IsComing(boss.Place.Position)) boss.Presenter.Rigidbody.Sleep();
            else
            {
                if (boss.Presenter.Rigidbody.IsAsleep) boss.Presenter.Rigidbody.Wake();
                if (boss.Status.HasGivenUp || IsResuming(boss)) boss.Controller.StandDown();
                else
                {
                    boss.Controller.ProcessUpdate();
                    boss.BehaviourController.ProcessUpdate();
                }
                boss.Controller.ProcessFixedUpdate();
            }
        }
    }

    protected override void OnFrame()
    {
        health.Watch(playerManager.GetPlayerPosition());
        foreach (var boss in containers)
        {
            if (!boss.Status.Fights) continue;
            // Whoever lies on the ground can do nothing with it.
            if (boss.IsOpen && !playerManager.isPlayerRagDoll()) commonGameView.ActivateTip(TipType.OpenBoss);
            mapManager.SetMapIcon(boss.Id, boss.Info.IconType, boss.Place.Position, Quaternion.Identity);
            if (boss.IsOpen || !boss.Info.ShowHealthBarOnBoss)
                targetMarkManager.SetTarget(boss.IsOpen ? TargetMarkType.OpenEnemyTarget : TargetMarkType.EnemyTarget, boss.Id, PlaceOfMark(boss));
            else
            {
                targetMarkManager.SetTarget(TargetMarkType.HealthBarMark, boss.Id, boss.Place.ShownPosition, boss.Info.HealthBarOffset);
                targetMarkManager.UpdateHealthBar(boss.Id, boss.Status.ShownHealth);
            }
            float? blowIn = boss.Controller.SecondsToBlow;
            targetMarkManager.SetAlarm(boss.Id, boss.Controller.IsAttacking && !(blowIn < 0) ? Dye.Amber : null, blowIn);
            cameraManager.ShowLarge(boss.Place.ShownPosition, boss.Presenter.Model.Height);
        }
    }

    /// <summary>Whether his fight has just gone on after a film or a talk. As it begins, his entrance gives the hero that time.</summary>
    private bool IsResuming(BossContainer boss)
        => double.IsFinite(boss.Status.LastDamageTime) && fightTurns.LooksRound(playerManager.GetPlayerID(), boss.Status.LastDamageTime);

    /// <summary>Over his head or at what one has to hit, but no higher than the picture goes: up close one sees only the legs of a giant.</summary>
    private Vector3 PlaceOfMark(BossContainer boss)
    {
        if (boss.Controller.OpenBone is { } bone) return boss.Presenter.GetBoneTransform(bone).ShownPosition + Vector3.UnitY * OverBone;
        var feet = boss.Place.ShownPosition;
        var head = feet + Vector3.UnitY * (boss.Presenter.Model.Height + MarkClearance);
        var (low, high) = (cameraManager.WorldToViewportPoint(feet), cameraManager.WorldToViewportPoint(head));
        if (low.Z < 0 || high.Y <= HighestMark || low.Y >= HighestMark) return head;
        return Vector3.Lerp(feet, head, (HighestMark - low.Y) / (high.Y - low.Y));
    }

    private void Leave(BossContainer boss)
    {
        if (boss == lastFalling && Clock.Now - boss.Status.DieTime > FallSeconds)
        {
            lastFalling = null;
            if (FindOther(boss) == null) health.Celebrate(boss);
        }
        if (Clock.Now - boss.Status.DieTime < AfterDeathLifeTime) return;
        if (!boss.IsReported)
        {
            boss.IsReported = true;
            HideHealth(boss);
            questDataAdapter.GetActionReceiver().BossKilledAction(boss.Id);
        }

        // He is not taken away before the player's eyes.
        if (containers.Contains(boss) && boss.Controller.HasLeft() && !cameraManager.Sees(boss.Chest)) Remove(boss);
    }

    private void Remove(BossContainer boss)
    {
        containers.Remove(boss);
        if (!boss.IsReported) HideHealth(boss);
        statusEffects.PutOut(boss);
        following.End(boss, falls: false);
        boss.BehaviourController.DeInit();
        boss.Controller.DeInit();
        boss.Presenter.DeInit();
        poolManager.ReturnToPool(boss.Presenter);
    }

    private void ShowHealth(BossContainer boss)
    {
        if (!boss.Info.ShowHealthBarOnBoss && !boss.Status.IsDead) health.Show(boss);
    }

    /// <summary>Hides the health bar with the last boss who fights, and leaves it to another one before.</summary>
    private void HideHealth(BossContainer boss)
    {
        if (FindOther(boss) is { } next) ShowHealth(next);
        else health.Hide();
    }

    /// <summary>Another boss who still fights.</summary>
    private BossContainer? FindOther(BossContainer boss) => containers.Find(other => other != boss && other.Status.Fights);
}
