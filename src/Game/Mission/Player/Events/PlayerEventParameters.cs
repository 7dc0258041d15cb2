/*
 * Carries the data of all player events in one struct, so that every listener can have the same
 * signature. Whoever raises an event sets the matching part in an initializer, and the other parts
 * keep their defaults. A listener must therefore read only the part of its own event: an unset one
 * holds zeros, which look like real values.
 */
using System.Numerics;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Player.Events;

/// <summary>The data of an event; only the part that belongs to the event is filled.</summary>
public readonly record struct PlayerEventParameters
{
    /// <summary>
    /// NewPresenter is null here when another event was raised.
    /// </summary>
    public PresenterEventParameters PresenterParameters { get; init; }
    public HPEventParameters HPParameters { get; init; }
    public StaminaEventParameters StaminaParameters { get; init; }
    public BreathEventParameters BreathParameters { get; init; }
    public ArmorEventParameters ArmorParameters { get; init; }
    public LevelEventParameters LevelParameters { get; init; }
    public ExpEventParameters ExpParameters { get; init; }
    public VehicleEventParameters VehicleInteractionParameters { get; init; }
    public HitEventParameters HitParameters { get; init; }
}

public readonly record struct PresenterEventParameters(IPlayerPresenter NewPresenter, float ModelHeight);

public readonly record struct HPEventParameters(float CurrentHP, float MaxHP);

public readonly record struct StaminaEventParameters(float CurrentStamina, float CurrentMaxStamina, bool IsExhausted);

public readonly record struct BreathEventParameters(float CurrentBreath, float CurrentMaxBreath, bool IsChoked, WaterInteractionType WaterInteractionType);

public readonly record struct ArmorEventParameters(float CurrentArmor);

/// <summary>
/// A single gain can cross several levels, so NewLevel may exceed PrevLevel by more than one.
/// </summary>
public readonly record struct LevelEventParameters(int PrevLevel, int NewLevel);

/// <summary>
/// ExpManager fills this with the progress within the level reached, not with the amount gained.
/// </summary>
public readonly record struct ExpEventParameters(float LevelProgress);

public readonly record struct VehicleEventParameters(float CurrentVehicleHP, float MaxVehicleHP, bool IsInCar);

public readonly record struct HitEventParameters(Vector3 Position, Vector3 Direction, int AttackerID);
