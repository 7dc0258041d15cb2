using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>
/// The differences when the hero is the vehicle and not its driver: it has his health and no other, takes damage as his form does, and instead of
/// getting out he stands up where there is room.
/// </summary>
internal sealed class OwnShape : ISubBean, IPostInject
{
    private const string DrownedAndRusts = "PlayerShapeRustsKey";
    private const float RustPerSecond = 5, CheckRoomInterval = 0.1f;

    /// <summary>
    /// Speed of a crash that he does not feel, in metres a second, and the health that each of a harder one costs. A ball bounces off.
    /// </summary>
    private static readonly (float Painless, float Damage) Angular = (12, 0.75f), Round = (18, 0.5f);

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    private SlowUpdateProc refreshRoom = null!;
    private VehicleContainer vehicle = null!;
    private IVehicleView view = null!;
    private bool isRusting;

    /// <summary>Form of the hero who is his vehicle, or null while he drives another one.</summary>
    public TransformerArchetypeInfo? Form { get; private set; }

    /// <summary>Whether there is nothing above him that a robot would strike with his head.</summary>
    public bool CanStandUp { get; private set; }

    public float Speed => statsManager.GetStatValue(Form!.SpeedStat.Name);

    public float Acceleration => statsManager.GetStatValue(Form!.AccelerationStat.Name);

    public void PostInject()
    {
        refreshRoom = new(() => view.AllowInteraction(CanStandUp = HasRoom()), CheckRoomInterval);
        playerManager.AddListener<PlayerHPChangeEvent>(_ => MirrorHealth(), EventContextType.Scene);
    }

    public void Begin(TransformerArchetypeInfo? form, VehicleContainer newVehicle, IVehicleView newView)
    {
        (Form, vehicle, view, CanStandUp) = (form, newVehicle, newView, false);
        view.ChangeInteractButtonType(form == null ? InteractButtonType.None : InteractButtonType.TransformerToRobot);
        view.AllowInteraction(true);
        if (form == null) return;
        playerManager.SetPlayerReduceDamageConfig(databaseManager.GetInfo(form.TransformerVehicleReduceConfig));
        MirrorHealth();
    }

    /// <summary>Advances by one physics step.</summary>
    public void Step() => refreshRoom.ProceedOnFixedUpdate();

    public void End()
    {
        if (isRusting) commonGameUIController.ForgetUrgentLocalisationMessage(DrownedAndRusts);
        Rust(false);
    }

    /// <summary>Hurts him as a hit on the vehicle does.</summary>
    public void Hurt(float damage, DamageType type, int otherID)
    {
        float felt = vehicle.CalculateDamageByResistance(type, damage);
        // All of a ball is its armour.
        if (type == DamageType.Collision || vehicle.Info.Prototype == VehiclePrototype.Ball) felt *= 1 - statsManager.GetStatValue(Form!.ResistanceStat.Name);
        PlayerActorUtils.Hurt(playerManager, felt, type, vehicle.Transform.Position, Vector3.UnitY, otherID);
    }

    /// <summary>The damage of a crash at so many metres a second.</summary>
    public static float DamageOf(float speed, VehiclePrototype shape)
    {
        var (painless, damage) = shape == VehiclePrototype.Ball ? Round : Angular;
        return speed > painless ? speed * damage : 0;
    }

    public float GetCollisionDamageModifier(DamageType type)
        => type == DamageType.Collision && Form is { CollisionStat.IsNone: false } form ? statsManager.GetStatValue(form.CollisionStat.Name) : 1;

    /// <summary>Harms him in water, if it rusts him, and tells him that his engine has drowned; once a frame.</summary>
    public void ProcessWater(bool isWet)
    {
        bool rusts = isWet && !playerManager.HaveImmunityForDamage(DamageType.Water);
        if (isWet && !rusts) notification.CreateNotification(SituationType.EngineDrowned, "PlayerShapeDrownedKey", [], 0);
        else notification.RemoveNotification(SituationType.EngineDrowned);
        // The strip already tells him of the rust.
        if (rusts && !isRusting) commonGameUIController.CreateInGameLocalisationMessage(DrownedAndRusts, MessageType.Chase);
        else if (!rusts && isRusting) commonGameUIController.ForgetUrgentLocalisationMessage(DrownedAndRusts);
        Rust(rusts);
        if (isRusting) PlayerActorUtils.Hurt(playerManager, RustPerSecond * vehicle.Presenter.Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
    }

    private bool HasRoom()
    {
        float roof = vehicle.Info.VehicleDimensions.Y, height = playerManager.GetModelHeight();
        return !vehicle.Presenter.World.Physics.Ray(vehicle.Transform.Position + Vector3.UnitY * (roof / 2), Vector3.UnitY, height - roof / 2,
            new(playerManager.GetWallLayerMask(), Except: vehicle.Presenter.Object)).Found;
    }

    /// <summary>Shows his health on the vehicle that he is, but not on another one that has got its presenter since.</summary>
    private void MirrorHealth()
    {
        if (Form != null && vehicle.Presenter.IsRunning && vehicle.Presenter.ID == vehicle.ID && playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive)
            vehicle.SetHealth(playerManager.GetHealthShare() * vehicle.Status.MaxHealth);
    }

    /// <summary>Says it again in every frame, because the pause after another notice swallows it.</summary>
    private void Rust(bool rusts)
    {
        if (rusts) notification.CreateNotification(SituationType.Rusting, "PlayerRustingKey", [], 0);
        else if (isRusting) notification.RemoveNotification(SituationType.Rusting);
        isRusting = rusts;
    }
}
