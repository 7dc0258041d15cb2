using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Fires hitscan shots: a ray for each pellet and muzzle, with ricochets, chains and explosive bullets.</summary>
internal class RangeWeaponTypeControl : WeaponTypeControl
{
    /// <summary>Distance off a surface at which something bursts or bounces, in metres, so that the surface is not in its own way.</summary>
    protected const float SurfaceGap = 0.1f;

    /// <summary>Radius of a person, in metres.</summary>
    private const float BodyRadius = 0.25f;

    /// <summary>
    /// Distance in metres within which something is in the gun's way, and not just beside what lies under the crosshair. On the way to a person everything is.
    /// </summary>
    private const float NearCover = 6;

    /// <summary>Greatest height in metres by which he lifts the gun over his cover, and the steps in which he tries.</summary>
    private const float MostRise = 0.5f, RiseStep = 0.05f;

    /// <summary>
    /// Seconds for which the first shot waits at most until he has come up with the gun from behind his cover, and within which he has ducked there.
    /// </summary>
    private const float RiseTime = 0.5f;

    /// <summary>
    /// Metres to the middle of an attacker who is at the hero's chest, degrees to either side in which he stands before him, and metres from him to the line
    /// of fire.
    /// </summary>
    private const float Touch = 2, Before = 60, Beside = 1.6f;

    private readonly ShotTracerVFXParameters tracerParameter = new();
    private readonly ParentedVFXParameters parentedEffect = new();
    private readonly List<int> targetsInChain = [];
    private readonly List<(int Id, Hittable Part)> potentialTargets = [];
    private readonly List<(int Id, Box Body)> pursuers = [];
    private int loopingSoundId = -1;
    private double risesUntil;

    /// <summary>Whether he ducked as the trigger was pulled, or was just coming up to aim.</summary>
    private bool comesUp;

    [Inject] protected IExplosionManager explosionManager = null!;
    [Inject] protected IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IDefaultPlayerActor heroOnFoot = null!;

    public override WeaponType GetWeaponType() => WeaponType.Range;

    public override void StopAttack()
    {
        base.StopAttack();
        soundManager.Stop(loopingSoundId);
        loopingSoundId = -1;
    }

    public override void InputChanged(bool state)
    {
        base.InputChanged(state);
        if (!state) return;
        comesUp = Now < heroOnFoot.DuckedAt + RiseTime;
        // Whoever clicks on behind what is too high for him has waited once, and would else never fire.
        if (comesUp || Now > risesUntil + RiseTime) risesUntil = ShotDelayTime + RiseTime;
    }

    public override void FixedUpdateProcess()
    {
        if (Now < risesUntil && IsNeedShot() && (comesUp ? IsTooLow() : FindRise(0) > 0)) ShotDelayTime = Now + Clock.Step;
        base.FixedUpdateProcess();
    }

    /// <summary>Advances by one frame. A beam follows the aim between its hits, and ends by its effect's own short life once nobody renews it.</summary>
    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (!IsUpdateActionMuzzle()) return;
        foreach (var muzzle in Muzzles) UpdateActionMuzzle(muzzle);
    }

    /// <summary>Whether the hero's own cover stops his shots, while the camera beside him sees past it.</summary>
    public bool IsBlocked() => FindAimedMuzzle() is { } muzzle && IsCovered(muzzle, muzzle.Position);

    /// <summary>How much higher than usual he has to hold the gun to fire over his cover, in metres; 0 where that does not help.</summary>
    /// <param name="risen">By how much he does so now.</param>
    public float FindRise(float risen)
    {
        if (FindAimedMuzzle() is not { } muzzle) return 0;
        var usual = muzzle.Position - Vector3.UnitY * risen;
        for (float rise = 0; rise < MostRise; rise += RiseStep)
            if (!IsCovered(muzzle, usual + Vector3.UnitY * rise)) return rise > 0 ? rise + 2 * RiseStep : 0;
        return 0;
    }

    protected override void Attack()
    {
        if (Definition.WeaponType == WeaponType.AbilityWeapon) return;
        var aimedAt = FireRays(ShotUtils.MaxRayLength);
        PerformSpecialWeaponProperties();
        DamageTargets(needSoundHit: true);
        EndAttack(aimedAt);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.ShootingFromGun, 1);
    }

    /// <summary>Fills the results with the direct rays of all muzzles. Answers a point one metre before the last muzzle.</summary>
    protected Vector3 FireRays(float length)
    {
        ResultsCache.Clear();
        var aimedAt = Vector3.Zero;
        bool isHeard = false;
        foreach (var muzzle in Muzzles)
        {
            var direction = GetShotDirection(muzzle);
            PerformMultiShot(muzzle, direction, length);
            // Two eyes or barrels that fire at once are heard as one.
            if (!isHeard) ProcessShotSound(muzzle);
            isHeard = true;
            ShowOn(muzzle, Definition.Shot.MuzzleFireType);
            aimedAt = muzzle.Position + direction;
        }
        return aimedAt;
    }

    protected void EndAttack(Vector3 aimedAt)
    {
        if (playerManager.GetCurrentPlayerPresenter().GetSubShootVFXPoint() is { } port) ShowOn(port, Definition.SubShootVFXType);
        Raise<PlayerAttackEvent>(aimedAt);
    }

    protected void ShowOn(Transform point, string effect)
    {
        parentedEffect.Set(effect, point);
        vfxManager.EmitEffect(parentedEffect);
    }

    protected Vector3 Scatter(Vector3 direction, float timeSinceLastShot, float length)
        => ShotUtils.MakePreshotDirection(World.Random, Weapon, timeSinceLastShot, direction, length);

    protected ShotResult Cast(Vector3 from, Vector3 shot, bool useRaycastOffset)
        => ShotUtils.MakePreshot(World.Physics, GetModifier(), from, shot, useRaycastOffset ? LeaveOutPost(from, shot) : Config.ShotLayerMask, useRaycastOffset);

    private bool IsUpdateActionMuzzle() => Definition.Continuously && Definition.Shot.TracerType != VisualEffectType.None && IsPressed
        && ResultsCache.Count > 0 && TimeSinceLastShot() <= ShotUtils.GetAttackDelay(Weapon);

    private void UpdateActionMuzzle(Transform muzzle)
    {
        var end = Cast(muzzle.Position, GetShotDirection(muzzle) * ShotUtils.MaxRayLength, useRaycastOffset: true).HitPosition;
        ShowTracer(muzzle.Position, end, muzzle, muzzle);
    }

    private void PerformMultiShot(Transform muzzle, Vector3 direction, float length)
    {
        for (int i = 0; i < Weapon.Shot.BulletsCount; i++)
        {
            var shot = Scatter(direction, TimeSinceLastShot(), length);
            var result = CastBeforeMuzzle(muzzle);
            if (result.Missed) result = Cast(muzzle.Position, shot, useRaycastOffset: true);
            if (result.ShotHittable == null && CastAtTouching(muzzle) is { ShotHittable: not null } touching) result = touching;
            ResultsCache.Add(result);
            ShowTracer(muzzle.Position, result.HitPosition, muzzle, muzzle);
        }
    }

    /// <summary>Whether his cover would stop a shot that strays a little.</summary>
    private bool IsTooLow() => FindAimedMuzzle() is { } muzzle && IsCovered(muzzle, muzzle.Position - Vector3.UnitY * RiseStep);

    private Transform? FindAimedMuzzle() => IsAimed && GetModifier() is DefaultWeaponModifier && Muzzles is [var muzzle, ..] ? muzzle : null;

    private bool IsCovered(Transform muzzle, Vector3 place)
    {
        var way = FindAim(muzzle, out bool isAtPerson) - place;
        var shot = Cast(place, way, useRaycastOffset: true);
        bool isCover = shot.ShotHittableID == RuntimeIDUtils.UndefinedID || shot.RayHit.Collider?.Object.Layer == World.Layers[MissionLayers.Vehicle];
        // The ray has begun behind the muzzle.
        float before = Vector3.Distance(place, shot.HitPosition);
        return isCover && !shot.Missed && before < way.Length() - SurfaceGap && (isAtPerson || before < NearCover);
    }

    /// <summary>Finds somebody under the crosshair who has come closer than the muzzle reaches. No shot from there would hit him.</summary>
    private ShotResult CastBeforeMuzzle(Transform muzzle)
    {
        var (origin, direction) = cameraManager.GetShootRay();
        float length = IsAimed && GetModifier() is DefaultWeaponModifier ? Vector3.Distance(origin, muzzle.Position) : 0;
        var near = ShotUtils.MakePreshot(World.Physics, null, origin, direction * length, World.Layers.Mask(MissionLayers.People), useRaycastOffset: false);
        bool isBehindHero = Vector3.Dot(near.HitPosition - playerManager.GetPlayerPosition(), direction.Flat().Unit()) < -BodyRadius;
        return isBehindHero ? near with { Missed = true } : near;
    }

    /// <summary>Finds an attacker who has come so close that the gun is beside him. The hero would only have to turn his wrist.</summary>
    private ShotResult? CastAtTouching(Transform muzzle)
    {
        if (!IsAimed || GetModifier() is not DefaultWeaponModifier) return null;
        var (hero, ahead) = (playerManager.GetPlayerPosition().WithY(muzzle.Position.Y), cameraManager.GetShootRay().Direction.Flat());
        npcManager.FindPursuers(playerManager.GetPlayerID(), pursuers);
        foreach (var (_, body) in pursuers)
        {
            var way = body.Centre - hero;
            if (way.Flat().Length() > Touch || Vectors.Angle(way.Flat(), ahead) > Before || body.Min.Y > hero.Y || body.Max.Y < hero.Y) continue;
            if (Vector3.Cross(ahead.Unit(), way.Flat()).Length() > Beside) continue;
            return Cast(hero, way, useRaycastOffset: false);
        }
        return null;
    }

    private void ProcessShotSound(Transform muzzle)
    {
        if (!Definition.Continuously) soundManager.Play(Definition.Shot.ShootSound, muzzle.Position - muzzle.Forward, 0);
        else if (loopingSoundId == -1) loopingSoundId = soundManager.Play(Definition.Shot.ShootSound, muzzle, 0);
    }

    /// <param name="from">Its start.</param>
    /// <param name="to">Its end.</param>
    /// <param name="muzzle">What its start follows, if anything.</param>
    /// <param name="owner">Tracers of one owner and number share a copy of the effect.</param>
    /// <param name="number">Above 0 for the later legs of a shot.</param>
    private void ShowTracer(Vector3 from, Vector3 to, Transform? muzzle, Transform owner, int number = 0)
    {
        tracerParameter.Set(Definition.Shot.TracerType, owner.Object.Id + (number << 24));
        tracerParameter.Continuously = Definition.Continuously;
        float width = Heat.IsOverclocked ? Definition.OverclockTracerWidth : Definition.TracerWidth;
        tracerParameter.Set(from, (to - from).Unit(), Vector3.Distance(from, to), muzzle, width);
        vfxManager.EmitEffect(tracerParameter);
    }

    private void PerformSpecialWeaponProperties()
    {
        for (int i = 0, direct = ResultsCache.Count; i < direct; i++)
        {
            var result = ResultsCache[i];
            if (result.Missed) continue;
            PerformRicochet(Weapon.RicochetCount, result);
            PerformChainShot(Weapon.ChainShotCount, result);
            if (CheckExplosiveBullet()) explosionManager.InitExplosion(playerManager.GetPlayerID(), Weapon.ExplosiveBulletType, OffSurface(result));
        }
    }

    private bool CheckExplosiveBullet() => World.Random.Range(0, 100) < Weapon.ExplosiveBulletChance;

    private static Vector3 OffSurface(in ShotResult result) => result.HitPosition + result.SurfaceNormal * SurfaceGap;

    private void PerformRicochet(int count, ShotResult previous)
    {
        for (int bounce = 1; bounce <= count && !previous.Missed; bounce++)
        {
            var reflected = Vector3.Reflect(previous.ShootDirection, previous.SurfaceNormal);
            previous = FollowUp(OffSurface(previous), Scatter(reflected, ShotUtils.Rested, Config.RicochetDistance), null, bounce);
        }
    }

    private void PerformChainShot(int count, ShotResult previous)
    {
        targetsInChain.Clear();
        for (int link = 1; link <= count && !previous.Missed; link++)
        {
            targetsInChain.Add(previous.ShotHittableID);
            if (PickChainTarget(previous.HitPosition) is not { } target) return;
            // The way to the next one often leads through the last.
            var last = (previous.RayHit.Collider?.Object.FindUpwards<IWithID>() as Component)?.Object;
            var from = OffSurface(previous);
            previous = FollowUp(from, Scatter(target.RandomHitPosition() - from, ShotUtils.Rested, ShotUtils.MaxRayLength), last, link);
        }
    }

    private ShotResult FollowUp(Vector3 from, Vector3 shot, SceneObject? except, int number)
    {
        var result = ShotUtils.MakePreshot(World.Physics, null, from, shot, new(Config.ShotLayerMask, Except: except), useRaycastOffset: false);
        ResultsCache.Add(result);
        ShowTracer(from, result.HitPosition, null, Muzzles[0], number);
        return result;
    }

    /// <summary>Picks the next target of a chain: any of those around a point that it has not met yet.</summary>
    private Hittable? PickChainTarget(Vector3 point)
    {
        potentialTargets.Clear();
        int count = World.Physics.Overlap(Probe.Sphere(point, Weapon.ChainShotRange), Config.ShotLayerMask, CollidersBuffer);
        foreach (var collider in CollidersBuffer.AsSpan(0, count))
        {
            int id = RuntimeIDUtils.OwnerOf(collider);
            var part = collider.Object.Find<Hittable>() ?? collider.Object.FindUpwards<HitZones>()?.GetBody();
            if (part != null && id != RuntimeIDUtils.UndefinedID && !targetsInChain.Contains(id) && !IsListed(id)) potentialTargets.Add((id, part));
        }
        return potentialTargets.Count > 0 ? World.Random.Pick(potentialTargets).Part : null;
    }

    private bool IsListed(int id)
    {
        foreach (var target in potentialTargets)
            if (target.Id == id) return true;
        return false;
    }
}
