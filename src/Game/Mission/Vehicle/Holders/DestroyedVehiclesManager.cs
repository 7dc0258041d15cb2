using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>Owns the wrecks for the few seconds that they burn.</summary>
[Singleton]
public sealed class DestroyedVehiclesManager : VehicleKeeper<DestroyedVehiclesManager.Wreck>, IDestroyedVehiclesManager, IKickableManager
{
    public const float DestroyedVehicleLifeTime = 5;

    /// <summary>Speeds with which the blast throws a wreck, whatever it weighs, in metres and radians a second.</summary>
    private const float BlastSpeed = 4.5f, BlastSpin = 1.6f;

    private const float KickForceMultiplier = 2;

    private static readonly Template Presenter = VehiclePresenter.TemplateOf<DestroyedVehiclePresenter>();

    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public Transform DestroyVehicle(VehicleStatus status)
    {
        status.ResetSoundController();
        status.CurrentHealth = MathF.Min(status.CurrentHealth, 0);
        var wreck = new Wreck(Depot, status, Clock.Now);
        Add(wreck);
        statusEffectManager.RemoveTargetStatusEffects(status.VehicleID);
        wreck.Body.Velocity += Vector3.UnitY * BlastSpeed;
        wreck.Body.AngularVelocity += World.Random.InSphere() * BlastSpin;
        foreach (var part in wreck.Model.PartsForScattering) part.DetachPart(wreck.Presenter);
        // The blast of a car that the hero has flung is a weapon of his, and spares him.
        bool isFlung = status.IsFlung(Clock.Now);
        int initiator = isFlung ? playerManager.GetPlayerID() : RuntimeIDUtils.UndefinedID;
        Collider[] spared = isFlung ? [.. wreck.Model.AllColliders, .. playerManager.GetCurrentPlayerPresenter().GetAllColliders()] : wreck.Model.AllColliders;
        explosionManager.InitExplosion(initiator, ExplosionType.Car, wreck.Body.WorldCentreOfMass, HitCondition.None, spared);
        Quest.VehicleWasDestroy(status.VehicleID);
        factManager.SendEvent(new DestroyedVehiclesManagerContainer(status.Info.Prototype, status.Info.Kindred));
        return wreck.Transform;
    }

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (Find(id)?.Body is { } body)
            body.PushAt(kickDir * (parameters.GetForceByMass(body.Mass) * KickForceMultiplier), kickPos, ForceMode.Impulse);
    }

    protected override void Step(Wreck vehicle)
    {
        if (Clock.Now - vehicle.DeadTime >= DestroyedVehicleLifeTime) Remove(vehicle);
    }

    public sealed class Wreck(VehicleDepot depot, VehicleStatus status, double deadTime)
        : VehicleContainer(depot, status, DestroyedVehiclesManager.Presenter, isWreck: true)
    {
        public double DeadTime => deadTime;
    }

    private sealed class DestroyedVehiclePresenter : VehiclePresenter;
}
