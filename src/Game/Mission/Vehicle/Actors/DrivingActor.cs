using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Forms;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>
/// The base of all driving modes. It handles everything that happens to a vehicle and to the hero in it: hits, explosions, crashes, water, the wreck,
/// his death and his leaving, as far as the <see cref="VehicleKind"/> says. A kind adds its controls and its update. <see cref="OwnShape"/> has the
/// differences for a hero who has transformed into the vehicle himself.
/// </summary>
public abstract class DrivingActor : VehicleActor, IDrivingActor, IForceChangeTransformerState, ICollisionEnterManager, IJumperReactableManager,
    IVoidZoneReactable, IPostResolved
{
    /// <summary>Parts of a normal aside and astern from which a two-wheeler scrapes along something, and catches a post of it.</summary>
    private const float ScrapeSide = 0.8f, CatchAhead = 0.5f;

    /// <summary>Seconds after a scrape in which it slips off such a post, and how fast, in metres a second.</summary>
    private const float SlipSeconds = 0.4f, SlipSpeed = 5;

    /// <summary>Speed from which on a collision destroys what it hits, in metres a second.</summary>
    private const float MinSpeedForCollisionDestruction = 2;

    /// <summary>
    /// Speeds between which a crash shakes the picture more and more, in metres a second: the one that it costs, and of a heavy vehicle the one at which it
    /// runs something down.
    /// </summary>
    private const float LeastJoltSpeed = 3, FullJoltSpeed = 20;

    /// <summary>
    /// Speed in metres a second from which a frontal crash throws a vehicle back, the share of it with which it does, and the most that is; and the cosine to
    /// its length from which on a crash is frontal.
    /// </summary>
    private const float LeastRebound = 7, ReboundShare = 0.17f, MostRebound = 3.2f, Frontal = 0.86f;

    /// <summary>What the least knock shakes the picture that harms a delicate vehicle.</summary>
    private const float KnockShake = 0.3f;

    /// <summary>Seconds between two reports of ramming the police.</summary>
    private const float CollisionCooldown = 2;

    /// <summary>Speed in metres a second at which he drives into a police vehicle from which on he has rammed it.</summary>
    private const float LeastRamming = 5;

    private const float CrashSeconds = 0.3f;

    /// <summary>Speed in metres a second below which a contact is a scrape, and the seconds after one in which further ones belong to it.</summary>
    private const float ScrapeSpeed = 6, ScrapeSeconds = 1.5f;

    /// <summary>
    /// Seconds for which a vehicle that has caught fire holds together, whatever hits it, so that he can get out, the health it then keeps, and the seconds after
    /// which it blows up without another hit.
    /// </summary>
    private const float TimeToGetOut = 5, LastHealth = 1, LongestFire = 6;

    /// <summary>The share of its health that a vehicle keeps while the hero may not get out: it smokes, but never burns.</summary>
    private const float IndispensableShare = 0.2f;

    /// <summary>The stat for acceleration of somebody without skill.</summary>
    private const float BeginnersAcceleration = 0.2f;

    /// <summary>Seconds for which a dead driver tumbles out of his seat before his limbs go limp.</summary>
    private const float TumbleSeconds = 0.8f;

    /// <summary>Upward speed of somebody who is thrown off, in metres a second, so that he clears the handlebar.</summary>
    private const float ThrowLift = 2.5f;

    /// <summary>Share of a vehicle's speed that shows as wind: it blows from 60 km/h on, and not as soon as around somebody who flies himself.</summary>
    private const float WindShare = 0.6f;

    /// <summary>
    /// Sine of the pitch from which on a two-wheeler stands on its end, the speed in metres a second above which it flies, and the seconds for which its
    /// rider holds on.
    /// </summary>
    private const float OnEnd = 0.8f, OnEndSpeed = 4, OnEndSeconds = 0.25f;

    /// <summary>The same for one that has come to rest with one wheel up a wall.</summary>
    private const float Propped = 0.64f, ProppedSpeed = 1, ProppedSeconds = 1;

    /// <summary>Speed in metres a second up to which it counts as standing, and the time constant in seconds with which what has no brakes gets there.</summary>
    private const float StandingSpeed = 1.4f, DrawUpTime = 0.6f;

    /// <summary>Seconds for which he is told that the engine has drowned, even if he is under water by then.</summary>
    private const float EngineNoticeSeconds = 5;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IGetOutFromCarPlayerActor getOutActor = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDontDieManager dontDieManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IRadioManager radioManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IVehicleDeliveryManager deliveryManager = null!;
    [Inject] private TheftVehiclesCollector theftVehiclesCollector = null!;
    [Inject] private BindoraContext context = null!;
    [Inject] private ITransformerTransitionActor transitionActor = null!;
    private ActorVehicleWeapon weapons = null!;
    private OwnShape shape = null!;
    private VehicleInfo info = null!;
    private VehicleSit driverSeat = null!;
    private Vector3 lastPosition;

    /// <summary>What a two-wheeler last scraped along.</summary>
    private (SceneObject? Thing, Vector3 Normal, double At) scraped;

    /// <summary>Its spin before the physics step in which something hits it.</summary>
    private Vector3 spin;
    private float healthStat;
    private double lastCollisionTime = double.NegativeInfinity;
    private (double Time, float Speed) lastCrash, lastJolt, lastScrape;
    private double caughtFireAt = double.NegativeInfinity;

    /// <summary>Whether it would be a wreck already, had he not been given the time to get out.</summary>
    private bool isDoomed;
    private double? diedAt;

    /// <summary>When he last wanted to stand up where there was no room for it.</summary>
    private double wantedToStand = double.NegativeInfinity;

    /// <summary>Time at which his two-wheeler last did not stand on its end.</summary>
    private double rodeUntil;

    /// <summary>When water last reached the engine.</summary>
    private double drownedAt;

    /// <summary>Brakes for him, whatever he presses; he can still steer.</summary>
    public bool DrawsUp { get; set; }

    public bool IsEngineDrowned => VehicleMotorInWater;

    /// <summary>Whether it still moves on, and could stand.</summary>
    public virtual bool IsRolling => Held != null && Held.Body.Velocity.Flat().Length() > StandingSpeed;

    protected ActorInputs Inputs { get; private set; } = null!;
    protected IStatsManager Stats => statsManager;
    protected ICommonGameView CommonGameView => commonGameView;
    protected IGameConditionManager GameConditions => gameConditionManager;
    protected HumanoidInVehicleIKController IK { get; private set; } = null!;
    protected bool IsPlayerDead => diedAt != null;
    protected bool MayAccelerate => !IsPlayerDead && !VehicleMotorInWater && GameConditions.IsCarAccelerationAllowed();
    protected bool PlayerInWater { get; private set; }
    protected bool VehicleMotorInWater { get; private set; }
    protected override float HealthScale => IsHimself ? Player.GetPlayerMaxHP() / Vehicle.Status.MaxHealth : 1 + healthStat / Vehicle.Status.MaxHealth;

    /// <summary>How good the hero is at this: from 0 to 1, and more with the best of clothes.</summary>
    protected float SpeedStat => IsHimself ? shape.Speed : statsManager.GetStatValue(StatTypes.CarSpeed);

    protected float AccelerationStat => IsHimself ? shape.Acceleration : statsManager.GetStatValue(StatTypes.CarAcceleration);

    /// <summary>Factor by which his skill quickens what has no throttle that could open wider; 1 for a beginner.</summary>
    protected float Quickness => 1 + (AccelerationStat - BeginnersAcceleration);

    protected override bool IsHimself => shape.Form != null;

    /// <summary>The stat that adds to the vehicle's health.</summary>
    protected abstract string HealthStat { get; }

    /// <summary>The panel of its controls.</summary>
    protected abstract IVehicleView View { get; }

    public virtual void PostResolved()
    {
        Inputs = new(inputManager);
        weapons = context.InjectDependenciesTo(new ActorVehicleWeapon());
        shape = context.InjectDependenciesTo(new OwnShape());
        statsManager.AddListener<StatsRecalculateEvent>(_ =>
        {
            if (Held != null) UpdateStatsValues();
        }, EventContextType.Scene);
    }

    public abstract bool CanDrive(VehicleStatus status);

    public void Play(VehicleContainer vehicle, TransformerArchetypeInfo? form = null)
    {
        var body = Begin(vehicle);
        shape.Begin(form, vehicle, View);
        DrawsUp = isDoomed = false;
        (info, driverSeat, diedAt, rodeUntil, PlayerInWater, VehicleMotorInWater) = (vehicle.Info, vehicle.DriverSeat, null, Clock.Now, false, false);
        bool wasOutside = !Hero.IsAttached;
        Hero.Attach(vehicle);
        Hero.HideFor(info);
        if (wasOutside) Hero.Sit(driverSeat, atOnce: true);
        driverSeat.ToggleDamageCollider(!IsHimself);
        IK = new(body, driverSeat.HumanoidIKFollowTargets);
        lastPosition = vehicle.Transform.Position;
        FollowVehicle(glides: wasOutside);
        Inputs.FollowMove();
        Inputs.OnPress(InputType.Interact, LeaveVehicle);
        radioManager.SetActiveRadio(true, info.TypeOfRadioDevice);
        vehicle.StartEngine(isHeros: true);
        BeginDrive();
        weapons.Init(View, vehicle, body, IK);
        UpdateStatsValues();
        questReceiver.GetActionReceiver().PlayerGetInVehicleQuestAction(vehicle.ID, info.GetName());
        TellQuest(DamageType.Simple);
        if (IsHimself) return;
        vehicle.Status.DrivenAt = Clock.Now;
        theftVehiclesCollector.AddCollection(vehicle);
    }

    // Frames and steps.

    public sealed override void ProcessUpdate()
    {
        if (diedAt is { } time)
        {
            if (!IsHimself) Lie((float)(Clock.Now - time));
        }
        else
        {
            // He has pulled the door to, or slid across from the other seat.
            if (Hero.Carrier.Move != SeatMove.Seated && Hero.Carrier.Progress == 1) Hero.Sit(driverSeat);
            IK.SetIKControl(Hero.Animator.State().Tag == "Seated", 0.25f);
            ProcessDrive();
            weapons.Process();
            ProcessWater();
            WarnOfFire();
            if (Held is not { } vehicle) return;
            float speed = vehicle.Body.Velocity.Length();
            commonGameUIController.RefreshAirEffect(speed * WindShare);
            radioManager.SetSpeed(speed);
        }
    }

    public sealed override void ProcessFixedUpdate()
    {
        if (Held == null) return;
        if (IsHimself) shape.Step();
        if (IsHimself && shape.CanStandUp && Clock.Now - wantedToStand < EarlyPress.Seconds)
        {
            ChangeTransformerState();
            return;
        }
        StepDrive();
        if (Held is { } vehicle)
        {
            var scrape = vehicle.Presenter.TakeScrape();
            if (info.Prototype != VehiclePrototype.Ship) HitEffects.ShowScrape(vehicle.Transform, scrape);
            if (scrape is { } touch && (touch.IsFixed || touch.Vehicle != null)) FeelObstacle(touch);
            spin = vehicle.Body.AngularVelocity;
        }
        weapons.Step(Clock.Step);
        CountWay();
        FallOffOnEnd();
        BurnDown();
        EndMercy();
    }

    /// <summary>Reads where he wants to go with what has no brakes. While it draws up, it loses its speed instead.</summary>
    protected Vector2 ReadStick()
    {
        if (!DrawsUp) return MayAccelerate ? Inputs.Move : Vector2.Zero;
        Vehicle.Body.Velocity -= Vehicle.Body.Velocity.Flat() * Numbers.Approach(DrawUpTime, Clock.Step);
        return Vector2.Zero;
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex == 0) IK.ProcessPlayerAnimatorIK();
    }

    // Answers.

    public TransformerState TransformerState => IsHimself ? TransformerState.Vehicle : TransformerState.None;

    public float GetCollisionDamageModifier(DamageType damageType) => IsHimself ? shape.GetCollisionDamageModifier(damageType) : 1;

    public override bool CanRepairVehicle() => !IsHimself && base.CanRepairVehicle();

    public override bool IsIgnoreStatusEffect(int id, string effectType) => IsHimself || base.IsIgnoreStatusEffect(id, effectType);

    public override bool IsPlayerVehicleDrive() => true;

    public override bool IsCanRegenBreath() => !PlayerInWater;

    public override Quaternion GetPlayerRotation() => Held?.Transform.Rotation ?? base.GetPlayerRotation();

    public override Collider[] GetPlayerColliders() => Held?.Model.AllColliders ?? [];

    /// <summary>Offset from his seat to his chest, or to the middle of a hull that hides him.</summary>
    public override Vector3 GetNPCTargetOffset()
    {
        if (Held == null) return Vector3.UnitY * 1.5f;
        var aim = info.Kind.ExposesDriver ? driverSeat.DamageCheckSitPosition.Position + Vector3.UnitY * (driverSeat.DamageCheckCylinderHeight / 2)
            : Held.Transform.ToWorld(Vector3.UnitY * (info.VehicleDimensions.Y / 2));
        return aim - Hero.Body.Transform.Position;
    }

    public override bool IsCanShoot() => Held != null && !IsPlayerDead && weapons.IsCanShoot;

    public override bool IsCanEquip(IPlayerWeapon playerWeapon) => playerWeapon.CanShootFromCar;

    /// <summary>Takes a weapon in hand, which stays out of sight until he uses it.</summary>
    public override void ApplyWeapon(IWeapon? weapon) => Presenter?.ShowWeapon(IK.IsShooting);

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        if (!isForceTeleport) return false;
        if (Held == null || IsPlayerDead) return base.TeleportPlayer(pos, rot, isForceTeleport);
        PlayerActorUtils.TeleportPlayerVehicle(Held.Body, lastPosition = pos, rot);
        Held.Body.AngularVelocity = Vector3.Zero;
        OnTeleported();
        Camera.ResetCameraToDefaultPosition();
        return true;
    }

    // What happens to the vehicle.

    public override void Hit(HitParams hitParams)
    {
        if (!IsContainsParentId(hitParams.OwnerId) || (hitParams.OtherId == Player.GetPlayerID() && (IsHimself || !info.Kind.TakesOwnHits))) return;
        if (IsHimself)
        {
            HitEffects.ShowHit(Vehicle, hitParams);
            if (Player.GetKeptHealth() < 1) shape.Hurt(hitParams.Damage, hitParams.DamageType, hitParams.OtherId);
        }
        else if (ReachesDriver(hitParams, out var place))
            Player.Hit(hitParams with { OwnerId = Player.GetPlayerID(), HitPos = place, EquilibriumDamage = 0 });
        else
        {
            if (HitEffects.ShowHit(Vehicle, hitParams)) Vehicle.Presenter.Dents.Add(hitParams);
            DamageVehicle(hitParams.Damage, hitParams.DamageType, dontDie: true);
        }
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
        => Hit(VehicleUtils.PlainHit(targetID, zoneOwnerID, damage, damageType, closestPoint, Vector3.UnitY));

    public void ApplyJumperForce(int id, Vector3 force) => Held?.Body.Push(force, ForceMode.VelocityChange);

    public void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (!IsContainsParentId(ownerID) || collision.Points.Count == 0) return;
        bool crushes = info.CrushingDamage > 1;
        var (normal, other) = (VehicleUtils.GetCollisionHitEffectCoords(collision).Normal, Depot.Find(otherID));
        float struck = Vector3.Dot(collision.RelativeVelocity, normal), bending = struck * Vehicle.Presenter.GetBendingShare(collision);
        // Of what is pressed flat the panes break, however little the other one feels.
        float breaking = crushes && other is { HasPanes: true } ? struck : Vehicle.HasPanes ? bending : 0;
        HitEffects.ShowCrash(otherID, collision, breaking, crushes, info.Prototype == VehiclePrototype.Ship, IsDelicate);
        // A prop gives way: it must not spin the vehicle, and harms what presses cars flat and what flies only by its share of both masses.
        var prop = collision.Other.Object.Find<PDOPresenter>();
        float propMass = prop?.Prop.Info.YieldsTo(Vehicle.Body.Mass, collision.Impulse.Length()) == true ? prop.Body.Mass : 0;
        // Bushes and hay don't dent anything.
        bool isSoft = propMass > 0 && prop!.Prop.Info.Substance == Substance.Grass;
        // So does a two-wheeler before a car, and hardly harms it.
        var rider = !info.Kind.IsRidden && other is { Info.Kind.IsRidden: true } ? other.Info : null;
        if (rider != null) propMass = rider.Mass + VehiclePresenter.WalkerMass;
        // So does somebody on foot, though to the solver he is a wall: he shakes a rider, and does not throw him off.
        bool isWalker = info.Kind.IsRidden && collision.Other.Object.Layer == World.Layers[MissionLayers.People];
        float lightMass = isWalker ? VehiclePresenter.WalkerMass : propMass, share = lightMass > 0 ? lightMass / (lightMass + Vehicle.Body.Mass) : 1;
        if (propMass > 0) Vehicle.Body.AngularVelocity = spin;
        ReportRamming(otherID, collision);
        // A prop flies off as fast as it was struck, which costs the vehicle twice that share of its speed.
        float lost = isWalker ? share : MathF.Min(2 * share, 1);
        bool isThrown = !IsPlayerDead && !IsHimself && Vehicle.Presenter.NeedDropToRagdoll(collision, info, lost);
        if (info.Kind.IsRidden && Vehicle.Presenter.IsStoppedBy(collision.Other) && SlipsPast(collision, normal)) return;
        float speed = crushes || IsDelicate || isSoft || rider != null ? struck * share : struck;
        Jolt(crushes ? struck : IsDelicate ? struck * lost : MathF.Min(struck, collision.Impulse.Length() / Vehicle.Body.Mass) * lost);
        if (!IsHimself) Vehicle.Presenter.Dents.Add(collision, bending);
        if (!info.Kind.IsRidden && !crushes && Vehicle.Presenter.IsStoppedBy(collision.Other)) Rebound(collision, normal, struck);
        if (speed > MinSpeedForCollisionDestruction) Crash(speed, otherID);
        if (isThrown && Held != null) EndInRagdoll(VelocityOfThrown(collision, normal, Held.Body.Mass), collision.Velocity.Length());
        else if (info.Kind.IsRidden && collision.Other.Object.Layer == World.Layers[MissionLayers.Vehicle]) FeelGraze(collision.Velocity, normal);
    }

    public override void RepairVehicle(float health)
    {
        base.RepairVehicle(health);
        if (Held != null) TellHealth();
    }

    // What happens to him.

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        // Whoever is the vehicle has no flesh, and a hit on it has been shown.
        if (IsHimself || damageType is not (DamageType.Blunt or DamageType.Bullet)) return;
        Depot.Sounds.Play(damageType == DamageType.Blunt ? SoundType.MeleeOnBody : SoundType.BulletOnBody, hitPos, 0);
        base.PlayerHit(damage, DamageType.Bullet, hitPos, hitDir);
        if (!IsPlayerDead && Hero.IsAttached) Hero.Animator.Pull(PlayerAnimationsContainer.MeleeHitHash);
    }

    public override void PlayerDie()
    {
        if (IsStopped() || IsPlayerDead) return;
        diedAt = Clock.Now;
        if (IsHimself)
        {
            FallApart();
            return;
        }
        IK.SetIKControl(false, 0.1f);
        IK.IsShooting = false;
        Hero.Carrier.Play(SeatMove.Dead, driverSeat, SeatCarrier.In(driverSeat), SeatCarrier.In(driverSeat));
        Held?.DriverSeat.Open(withAnimation: true);
    }

    public override void PlayerResurrect() => SetupDefaultActor();

    public override void LeaveVehicle()
    {
        if (IsHimself) ChangeTransformerState();
        else Leave(isPulled: false);
    }

    /// <summary>Makes the vehicle stand up, at the speed that it has. Below a sign or an awning that waits until it has passed it.</summary>
    public void ChangeTransformerState()
    {
        if (Held == null || !IsHimself || IsPlayerDead) return;
        wantedToStand = shape.CanStandUp ? double.NegativeInfinity : Clock.Now;
        if (!shape.CanStandUp) return;
        var (velocity, angularVelocity) = (Held.Body.Velocity, Held.Body.AngularVelocity);
        PutOutside();
        End(velocity, isUpright: true);
        View.Close();
        transitionActor.Play(closes: true, velocity, angularVelocity);
    }

    protected void Leave(bool isPulled)
    {
        if (Held == null || IsPlayerDead || IsHimself) return;
        // The panel stays until he is out, but no longer offers that.
        View.AllowInteraction(false);
        getOutActor.Play(PassOn(), isPulled);
    }

    /// <summary>Begins once the vehicle is his: listen to the kind's keys, open its panel, start its engine.</summary>
    protected abstract void BeginDrive();

    /// <summary>Undoes <see cref="BeginDrive"/>, while the vehicle is still there.</summary>
    protected abstract void EndDrive();

    /// <summary>Drives through a frame, while he lives.</summary>
    protected abstract void ProcessDrive();

    /// <summary>Drives through a physics step, also with a dead man at the wheel.</summary>
    protected abstract void StepDrive();

    /// <summary>Settles a vehicle that stands somewhere else all at once. Its wheels have to find the ground anew.</summary>
    protected virtual void OnTeleported() => Vehicle.Model.VehicleParent?.SetupVehicle(Vehicle.Body);

    /// <summary>Whether the vehicle is so light that already a knock costs it health, which is then seen, heard and felt.</summary>
    protected virtual bool IsDelicate => false;

    /// <summary>Health that the hero loses in a second without breath.</summary>
    protected virtual float DrowningDamage => 5;

    protected virtual bool TellsOfDrowning => true;

    /// <summary>Ends what needs the engine and the radio, which have drowned.</summary>
    protected virtual void OnDrowned() { }

    protected virtual void UpdateStatsValues()
    {
        healthStat = statsManager.GetStatValue(HealthStat);
        TellHealth();
    }

    protected override void Stop()
    {
        if (Held != null) LetGo();
        notification.RemoveNotification(SituationType.Drowning);
        notification.RemoveNotification(SituationType.EngineDrowned);
        notification.RemoveNotification(SituationType.VehicleAblaze);
        shape.End();
        base.Stop();
    }

    /// <summary>Puts him outside. A robot who stands up does so where his vehicle was.</summary>
    protected override void PutOutside()
    {
        if (IsHimself && Held != null) Hero.Body.Transform.Place(Held.Transform.Position, Rotations.Look(Held.Transform.Forward.Flat()));
        else base.PutOutside();
    }

    /// <summary>Gives the vehicle back. Nothing is left of one that has become a robot.</summary>
    protected override void HandBack(VehicleStatus status)
    {
        if (!IsHimself)
        {
            base.HandBack(status);
            return;
        }
        status.ResetSoundController();
        questReceiver.GetActionReceiver().PlayerGetOutVehicleQuestAction(status.LastWorldPosition, false);
    }

    /// <summary>Wrecks the vehicle. He dies in its blast, which takes him and his passengers along.</summary>
    protected override void Wreck()
    {
        LetGo();
        var velocity = Vehicle.Body.Velocity;
        Vehicle.Crew?.Perish(RuntimeIDUtils.UndefinedID);
        Camera.SetFollowTarget(Hero.MoveOver(() => Wrecks.DestroyVehicle(PutAway())), false);
        if (info.BlowsUp) Player.CallDie();
        // Whoever is not killed is thrown out.
        if (!IsPlayerDead && !IsStopped()) EndInRagdoll(velocity + Vector3.UnitY * ThrowLift);
    }

    /// <summary>Wrecks him who is his vehicle: he has no health left, and so it has none.</summary>
    private void FallApart()
    {
        LetGo();
        Camera.SetFollowTarget(Hero.MoveOver(() => Wrecks.DestroyVehicle(PutAway())), false);
    }

    private void LetGo()
    {
        HitEffects.StopScrape();
        weapons.DeInit();
        EndDrive();
        Inputs.StopListening();
        radioManager.SetActiveRadio(false, RadioType.Radio);
        Player.PlayersVehicleHPChange(0, 0, false);
    }

    /// <summary>Shakes the picture, and a rider in his saddle. Of several contacts in a row the hardest counts.</summary>
    private void Jolt(float speed)
    {
        if (speed <= (Clock.Now - lastJolt.Time < CrashSeconds ? lastJolt.Speed : IsDelicate ? MinSpeedForCollisionDestruction : LeastJoltSpeed)) return;
        lastJolt = (Clock.Now, speed);
        Camera.StartCameraEffect(CameraEffectType.Shake, Numbers.Lerp(IsDelicate ? KnockShake : 0, 1, Numbers.InverseLerp(LeastJoltSpeed, FullJoltSpeed, speed)));
        if (info.Kind.IsRidden && !IsHimself && !IsPlayerDead && Hero.IsAttached) Hero.Animator.Pull(PlayerAnimationsContainer.MeleeHitHash);
    }

    /// <summary>Whether he has caught a post of the fence or wall along which he scrapes. That neither stops nor throws him: he slips off it and rides on.</summary>
    private bool SlipsPast(in Contact contact, Vector3 normal)
    {
        var thing = contact.Other.Object;
        if (MathF.Abs(Vector3.Dot(normal, Vehicle.Transform.Right)) > ScrapeSide) scraped = (thing, normal.Flat().Unit(), Clock.Now);
        else if (scraped.Thing == thing && Clock.Now < scraped.At + SlipSeconds && Vector3.Dot(normal, Vehicle.Transform.Forward) < -CatchAhead)
        {
            Vehicle.Body.Velocity = contact.Velocity.Along(scraped.Normal) + scraped.Normal * SlipSpeed;
            scraped = default;
            return true;
        }
        return false;
    }

    /// <summary>Throws it back from a wall that it has struck head on, or it would stick there as if it were glued.</summary>
    protected virtual void Rebound(in Contact collision, Vector3 normal, float struck)
    {
        var body = Vehicle.Body;
        if (struck < LeastRebound || MathF.Abs(Vector3.Dot(normal, Vehicle.Transform.Forward)) < Frontal) return;
        float missing = MathF.Min(struck * ReboundShare, MostRebound) - Vector3.Dot(body.Velocity, normal);
        if (missing > 0) body.Push(normal.Flat() * missing, ForceMode.VelocityChange);
    }

    /// <summary>Called in each step in which it touches another vehicle or something that nothing moves.</summary>
    protected virtual void FeelObstacle(in VehicleTouch touch) { }

    /// <summary>Called when a two-wheeler has touched another vehicle and its rider keeps his seat.</summary>
    /// <param name="velocity">Of the two-wheeler before.</param>
    /// <param name="normal">Of the other's side.</param>
    protected virtual void FeelGraze(Vector3 velocity, Vector3 normal) { }

    /// <summary>Velocity of a rider who is thrown off: he flies on as he rode, and what rams him takes him along.</summary>
    private static Vector3 VelocityOfThrown(in Contact collision, Vector3 normal, float mass)
    {
        float own = Vector3.Dot(collision.Velocity, normal), rammer = own + Vector3.Dot(collision.RelativeVelocity, normal);
        float afterwards = MathF.Min(rammer, own + Vector3.Dot(collision.Impulse, normal) / mass);
        return collision.Velocity + normal * MathF.Max(0, afterwards - MathF.Max(0, own)) + Vector3.UnitY * ThrowLift;
    }

    private bool ReachesDriver(in HitParams hit, out Vector3 place)
    {
        place = default;
        return info.Kind.ExposesDriver && hit.DamageType is not (DamageType.Collision or DamageType.Simple)
            && ShotUtils.CheckBodyAtPositionHit(hit.HitPos, hit.HitDir, driverSeat.DamageCheckSitPosition, driverSeat.DamageCheckCylinderRadius,
                driverSeat.DamageCheckCylinderHeight, out place)
            && (!info.DamagePlayerByProbability || (info.DamageProbability > 0.01f && !World.Random.Chance(info.DamageProbability)));
    }

    /// <summary>Lets a burning engine eat up the vehicle while he stays in it.</summary>
    private void BurnDown()
    {
        if (!IsHimself && !isDoomed && Held?.Burn() is > 0 and var lost) DamageVehicle(lost * HealthScale, DamageType.Simple, dontDie: true);
    }

    /// <summary>Ends the time to get out of what has taken its last hit, unless somebody has put out its fire.</summary>
    private void EndMercy()
    {
        if (!isDoomed || Clock.Now - caughtFireAt < LongestFire) return;
        isDoomed = false;
        if (Held is { IsAblaze: true }) DamageVehicle(GetVehicleMaxHP(), DamageType.Simple, dontDie: true);
    }

    /// <param name="dontDie">The player may be offered a way out of what would be the end of the vehicle.</param>
    private void DamageVehicle(float damage, DamageType type, bool dontDie)
    {
        // A vehicle is spared as far as its driver.
        float kept = MathF.Max(Player.GetKeptHealth(), !IsHimself && gameConditionManager.IsVehicleIndispensable() ? IndispensableShare : 0);
        if (Held is not { } vehicle || info.Invulnerable || dontDieManager.IsPlayerGodMode() || kept >= 1) return;
        float taken = vehicle.CalculateDamageByResistance(type, damage);
        bool wasAblaze = vehicle.IsAblaze;
        // Barrels that burst together only set it on fire, too: a whole one would have borne each of them.
        bool catchesFire = !wasAblaze && info.BlowsUp && type == DamageType.Explosion && taken < GetVehicleMaxHP() && GetVehicleHP() > LastHealth;
        if ((catchesFire || (wasAblaze && Clock.Now - caughtFireAt < TimeToGetOut)) && taken >= GetVehicleHP())
            (isDoomed, taken) = (true, MathF.Max(0, GetVehicleHP() - LastHealth));
        if (kept > 0) taken = MathF.Min(taken, MathF.Max(0, GetVehicleHP() - GetVehicleMaxHP() * kept));
        if (dontDie && info.BlowsUp && !IsPlayerDead && taken >= GetVehicleHP() && OfferToSave(damage, type)) return;
        vehicle.Damage(taken / HealthScale);
        if (!wasAblaze && vehicle.IsAblaze) caughtFireAt = Clock.Now;
        TellHealth();
        TellQuest(type);
        if (Held is { Status.IsAlive: false }) Wreck();
    }

    /// <summary>Harms by a crash, which is several contacts in a row, of which the hardest counts. So is a scrape along a wall, which takes longer.</summary>
    private void Crash(float speed, int otherID)
    {
        float counted = Clock.Now - lastCrash.Time < CrashSeconds ? lastCrash.Speed : 0;
        if (speed < ScrapeSpeed)
        {
            if (Clock.Now - lastScrape.Time < ScrapeSeconds) counted = MathF.Max(counted, lastScrape.Speed);
            lastScrape = (Clock.Now, MathF.Max(speed, counted));
        }
        if (speed <= counted) return;
        lastCrash = (Clock.Now, speed);
        if (IsHimself) shape.Hurt(OwnShape.DamageOf(speed, info.Prototype) - OwnShape.DamageOf(counted, info.Prototype), DamageType.Collision, otherID);
        else DamageVehicle((speed - counted) * info.Kind.DamagePerSpeed, DamageType.Collision, dontDie: true);
    }

    private bool OfferToSave(float damage, DamageType type) => dontDieManager.TrySavePlayer(() => DamageVehicle(damage, type, dontDie: false));

    /// <summary>Shows the health. One bar is enough for a hero who is his vehicle.</summary>
    private void TellHealth()
    {
        if (!IsHimself) Player.PlayersVehicleHPChange(GetVehicleHP(), GetVehicleMaxHP(), true);
    }

    private void TellQuest(DamageType type)
    {
        if (Held?.Status is not { } status) return;
        questReceiver.GetActionReceiver().VehicleChangeHPAction(status.VehicleID, RuntimeIDUtils.UndefinedID, status.CurrentHealth, status.MaxHealth,
            type);
    }

    /// <summary>Reports that he has driven into a police vehicle. He is not to blame for one that runs into him, nor for a touch in the traffic.</summary>
    private void ReportRamming(int otherID, in Contact collision)
    {
        if (Vector3.Dot(collision.Velocity, -collision.Normal) < LeastRamming) return;
        if (Clock.Now - lastCollisionTime <= CollisionCooldown || Depot.Find(otherID) == null || !policeManager.IsIDCop(otherID)) return;
        lastCollisionTime = Clock.Now;
        policeManager.PlayerCreateCriminal(Criminal.KnockCarOnCar, otherID, Player.GetPlayerPosition());
    }

    private void CountWay()
    {
        float way = Vector3.Distance(lastPosition, lastPosition = Vehicle.Transform.Position);
        if (way < 0.001f) return;
        if (info.Kind.IsCarLike) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Driving, way);
        var type = IsOnGround() ? info.Kind.WayOnGround : info.Kind.WayInAir;
        if (type != GameStatisticsType.None) gameStatisticsManager.SendSimpleEvent(type, way);
        if (info.Prototype == VehiclePrototype.Car) gameStatisticsManager.SendEventWithID(GameStatisticsType.FavoriteCar, info.GetName(), way);
    }

    /// <summary>Drops the rider of a two-wheeler that a crash has left standing on its end, such as against a wall.</summary>
    private void FallOffOnEnd()
    {
        if (Held is not { Body: var body }) return;
        float steepness = MathF.Abs(body.Transform.Forward.Y), speed = body.Velocity.Length();
        bool isOnEnd = steepness > OnEnd && speed < OnEndSpeed, isPropped = steepness > Propped && speed < ProppedSpeed;
        if (!info.Kind.IsRidden || !(isOnEnd || isPropped) || IsHimself || IsPlayerDead) rodeUntil = Clock.Now;
        else if (Clock.Now - rodeUntil > (isOnEnd ? OnEndSeconds : ProppedSeconds)) EndInRagdoll(body.Velocity);
    }

    /// <summary>Tells him to get out of a burning vehicle before it blows up.</summary>
    private void WarnOfFire()
    {
        if (Held is { IsAblaze: true } && info.BlowsUp && !IsHimself)
        {
            // Some of them tell him to drive on.
            if (notification.Current != SituationType.VehicleAblaze) commonGameView.ForgetUrgentMessages();
            notification.CreateNotification(SituationType.VehicleAblaze, "PlayerVehicleAblazeKey", [], 0);
        }
        else notification.RemoveNotification(SituationType.VehicleAblaze);
    }

    private void ProcessWater()
    {
        if (Held is not { } vehicle) return;
        bool wasWet = VehicleMotorInWater, wasUnder = PlayerInWater;
        VehicleMotorInWater = vehicle.ProcessWater(waterManager);
        PlayerInWater = !info.Kind.IsAtHomeUnderWater && waterManager.IsInWater(Hero.Animator.GetBone(HumanBone.Head).Transform.Position);
        if (IsHimself)
        {
            shape.ProcessWater(VehicleMotorInWater);
            PlayerInWater = VehicleMotorInWater;
        }
        if (VehicleMotorInWater && !wasWet) Drown();
        if (PlayerInWater != wasUnder)
        {
            Camera.SetMode(PlayerInWater ? CameraBehaviourNames.CarInWaterCameraName : info.CameraBehaviour, info.GetName());
            // While it floats the notice of its engine takes the place of that of his breath, which needs no pause between the two.
            if (!PlayerInWater && !VehicleMotorInWater) notification.RemoveNotification(SituationType.Drowning);
        }
        if (IsHimself) return;
        // What goes down at once, as a helicopter does, still lets him read why it no longer obeys. His breath has a bar of its own.
        bool tellsOfEngine = VehicleMotorInWater && TellsOfDrowning && (!PlayerInWater || Clock.Now < drownedAt + EngineNoticeSeconds);
        if (tellsOfEngine) notification.CreateNotification(SituationType.EngineDrowned, "PlayerEngineDrownedKey", [], 0);
        else if (!VehicleMotorInWater) notification.RemoveNotification(SituationType.EngineDrowned);
        if (!PlayerInWater) return;
        // In every frame, because the pause after another notice, such as that of a fire, swallows it.
        bool hasBreath = Player.IsEnoughBreathForAction(BreathActionType.Underwater);
        if (TellsOfDrowning && !tellsOfEngine)
            notification.CreateNotification(SituationType.Drowning, hasBreath ? "PlayerDrowningKey" : "PlayerChokingInsideKey", [], 0);
        if (hasBreath) Player.ConfirmBreathAction(BreathActionType.Underwater);
        else PlayerActorUtils.Hurt(Player, DrowningDamage * Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
    }

    private void Drown()
    {
        drownedAt = Clock.Now;
        deliveryManager.RemoveVehicleFromWater();
        radioManager.SetActiveRadio(false, RadioType.None);
        OnDrowned();
    }

    /// <summary>Lays a dead driver down: he slumps, tumbles out of his door and goes limp outside, where there is room for his limbs.</summary>
    private void Lie(float deadTime)
    {
        float delay = info.RagdollDelayAfterDeathInVehicle;
        if (delay <= 0 || deadTime < delay - TumbleSeconds) return;
        bool isDoorFree = Held == null || Exits.CheckExit(Held, SitPosition.Driver) == CheckObstaclesResult.Clear;
        if (Hero.Carrier.Move == SeatMove.Dead && isDoorFree)
            Hero.Carrier.Play(SeatMove.Pulled, driverSeat, SeatCarrier.In(driverSeat), SeatCarrier.Outside(driverSeat, 1.9f, 0.1f, 0.1f, -90));
        if (deadTime < delay) return;
        if (!isDoorFree) PutOutside();
        EndInRagdoll(Hero.Body.Object.Parent?.Find<Body>()?.Velocity ?? Vector3.Zero);
    }
}
