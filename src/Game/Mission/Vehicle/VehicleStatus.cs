using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// The state of a vehicle apart from its scene objects. Exactly one holder has it at any time, and it carries all that the next one needs to show the
/// vehicle as the last one left it.
/// </summary>
public class VehicleStatus
{
    private const double FlungSeconds = 4;

    private readonly (DoorState State, float Progress)[] doors = [(DoorState.Close, 0), (DoorState.Close, 0)];
    private TurretPosition[]? turrets;
    private float engineForce, flooded;

    public required int VehicleID { get; init; }
    public required VehicleInfo Info { get; init; }

    /// <summary>The vehicle's colours. All zero, they are those of the model.</summary>
    public VehiclePalette CurrentVehiclePalette { get; set; }

    /// <summary>Where it first stood, which gives it the number on its plates.</summary>
    public Vector3 Home { get; set; }

    /// <summary>People who sit in it. The next holder of the vehicle shows them in their seats.</summary>
    public SeatCollection<NPCStatus> NPCs { get; } = new();

    /// <summary>Whether somebody lives at the wheel.</summary>
    public bool HasDriver => IsRobot || NPCs[SitPosition.Driver] is { IsDead: false };

    /// <summary>Whether it drives itself.</summary>
    public virtual bool IsRobot => false;

    /// <summary>Whether whoever drives it reacts to a disturbance. A robot takes offence at nobody but the hero.</summary>
    public bool IsProvoked(bool byHero) => byHero || !IsRobot;

    public float CurrentHealth { get; set; }
    public virtual float MaxHealth => Info.DefaultHealth;
    public bool IsAlive => CurrentHealth > 0;
    public virtual bool PlayerCantUse => Info.PlayerCantUseVehicle;

    public Vector3 LastWorldPosition { get; set; }
    public Quaternion LastWorldRotation { get; set; } = Quaternion.Identity;
    public Vector3 LastVelocity { get; set; }
    public Vector3 LastAngularVelocity { get; set; }

    public float FreezeAmount { get; private set; }

    /// <summary>The time when it last began or ceased to be frozen.</summary>
    public double LastFreezeChange { get; private set; }

    /// <summary>What blows, bullets and crashes have left on it, the oldest first; none while it is whole.</summary>
    public List<Dent>? Dents { get; set; }

    /// <summary>Whether water has put out its engine's smoke and fire, which only new damage on dry land lights again.</summary>
    public bool IsQuenched { get; set; }

    public float HeatAmount { get; set => field = Math.Clamp(value, 0, 1); }
    public bool IsTelekinesisActive { get; set; }

    /// <summary>Id of the vehicle whose weight was the last thing that harmed it; null if something else was.</summary>
    public int? CrusherID { get; set; }

    /// <summary>Whether a heavy vehicle has run into it. Its wheels have given way then.</summary>
    public bool IsCrushed => CrusherID != null;

    /// <summary>The time when the hero last threw, kicked, held or pulled it.</summary>
    public double FlungAt { get; set; } = double.NegativeInfinity;

    /// <summary>The time when the hero last got in at its wheel.</summary>
    public double DrivenAt { get; set; } = double.NegativeInfinity;

    /// <summary>The balloon that lifts it.</summary>
    public AerostatController? AerostatController { get; set; }

    /// <summary>Speed limit of a driver who thinks for himself, in metres a second; -1 leaves it to him.</summary>
    public float OverrideSpeedLimit { get; set; } = -1;

    /// <summary>Whether the player can have it righted. It is false from getting in upside down until it has stood upright once.</summary>
    public bool PlayerCanUseRollAssist { get; set; } = true;

    /// <summary>A siren or another sound of its own that plays; -1 is none.</summary>
    public int SpecificProcessSoundID { get; set; } = -1;

    /// <summary>Whether it still flies or slides as the hero has flung it, so that whatever it strikes is his doing.</summary>
    public bool IsFlung(double now) => now - FlungAt < FlungSeconds;

    public void SetFreezeAmount(float amount, double now)
    {
        amount = Math.Clamp(amount, 0, 1);
        if (amount > 0 != FreezeAmount > 0) LastFreezeChange = now;
        FreezeAmount = amount;
    }

    public virtual void SaveData(VehiclePresenter presenter)
    {
        (LastWorldPosition, LastWorldRotation) = (presenter.Transform.Position, presenter.Transform.Rotation);
        if (!presenter.Body.IsKinematic) (LastVelocity, LastAngularVelocity) = (presenter.Body.Velocity, presenter.Body.AngularVelocity);
        for (int i = 0; i < presenter.Seats.Length; i++) doors[i] = (presenter.Seats[i].CurrentDoorState, presenter.Seats[i].AnimationProgress);
        turrets = presenter.Model.Turrets.Save();
        (engineForce, flooded) = presenter.Model.VehicleParent is { } motor ? (motor.EngineForce, motor.Flooded) : (0, 0);
    }

    public virtual void RestoreData(VehiclePresenter presenter)
    {
        presenter.Transform.Place(LastWorldPosition, LastWorldRotation);
        (presenter.Body.Velocity, presenter.Body.AngularVelocity) = (LastVelocity, LastAngularVelocity);
        for (int i = 0; i < presenter.Seats.Length; i++) presenter.Seats[i].SetDoor(doors[i].State, doors[i].Progress);
        presenter.Model.Turrets.Restore(turrets);
        if (presenter.Model.VehicleParent is { } motor) (motor.EngineForce, motor.Flooded) = (engineForce, flooded);
    }

    /// <summary>Silences the engine for good.</summary>
    public virtual void ResetSoundController() { }
}
