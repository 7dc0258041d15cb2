/*
 * Links each StaminaCost to the action it is charged for; a PlayerStaminaConfig holds such costs
 * for a form.
 */
namespace Halyard.Game.Content;

/// <summary>Actions that cost stamina.</summary>
public enum StaminaActionType
{
    Sprint = 0, Jump = 10, FastSwimming = 30, Kick = 40, Rope = 50, FlySprint = 60, EyeLaser = 70, Telekinesis = 80, ElectroStrike = 90,
    ExplosivePunch = 100, CarThrow = 105, StoneSpikesCast = 106, TransformerLaser = 110, TransformerMinigun = 111, TransformerRPG = 112,
}
