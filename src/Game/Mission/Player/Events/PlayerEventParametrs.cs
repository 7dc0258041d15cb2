/*
 * Bundles one small value per kind of player event, with a muzzle among them. The parts are set by
 * initializers and cannot be changed afterwards, so a receiver can keep a copy without seeing it
 * altered. Nothing in the struct tells which part was set; that has to be known from the event
 * itself.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.World.Water;

namespace Halyard.Game.Mission.Player.Events;

/// <summary>Only the part that belongs to the event is filled.</summary>
public readonly record struct PlayerEventParametrs
{
    /// <summary>
    /// Left at its default, this part has a null NewPresenter and a ModelHeight of 0.
    /// </summary>
    public PresenterEventParametrs PresenterParametrs { get; init; }
    /// <summary>
    /// Current and greatest value travel together, so a share can be worked out without asking the
    /// player; an unset part has a MaxHP of 0, which must not be divided by.
    /// </summary>
    public HPEventParametrs HPParametrs { get; init; }
    public StaminaEventParametrs StaminaParametrs { get; init; }
    public BreathEventParameters BreathParameters { get; init; }
    public ArmorEventParametrs ArmorParametrs { get; init; }
    public MuzzleEventParametrs MuzzleParametrs { get; init; }
    public LevelEventParametrs LevelParametrs { get; init; }
    public ExpEventParametrs ExpParametrs { get; init; }
    public VehicleEventParameters VehicleInteractionParameters { get; init; }
    public HitEventParameters HitParameters { get; init; }
}

public readonly record struct PresenterEventParametrs(IPlayerPresenter NewPresenter, float ModelHeight);

public readonly record struct HPEventParametrs(float CurrentHP, float MaxHP);

public readonly record struct StaminaEventParametrs(float CurrentStamina, float CurrentMaxStamina, bool IsExhausted);

public readonly record struct BreathEventParameters(float CurrentBreath, float CurrentMaxBreath, bool IsChoked, WaterInteractionType WaterInteractionType);

public readonly record struct ArmorEventParametrs(float CurrentArmor);

public readonly record struct MuzzleEventParametrs(Transform NewMuzzle);

public readonly record struct LevelEventParametrs(int PrevLevel, int NewLevel);

public readonly record struct ExpEventParametrs(float LevelProgress);

public readonly record struct VehicleEventParameters(float CurrentVehicleHP, float MaxVehicleHP, bool IsInCar);

public readonly record struct HitEventParameters(Vector3 Position, Vector3 Direction);
