namespace Halyard.Game.Mission.NPC.Movement;

/// <param name="NormalSpeed">Metres a second.</param>
/// <param name="SprintSpeed">The same in a hurry.</param>
/// <param name="FlyAcceleration">How fast the body takes up a new course, a second.</param>
public readonly record struct FlyParameters(float NormalSpeed, float SprintSpeed, float FlyAcceleration);
