/*
 * Tells which deed an ExperienceGainEventInfo line rewards with experience.
 */
namespace Halyard.Game.Content;

public enum ExperienceGainEventType { KillNpc = 30, DestroyVehicle = 40, KillZombie = 50 }
