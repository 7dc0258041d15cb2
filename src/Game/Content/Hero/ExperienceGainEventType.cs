namespace Halyard.Game.Mission.Player.Experience;

public enum ExperienceGainEventType { KillNpc = 30, DestroyVehicle = 40, KillZombie = 50 }
