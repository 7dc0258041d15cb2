using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

public enum NPCTargetState { Passive = 0, Active = 1, InVehicle = 2 }

/// <summary>A possible target: the hero, a person or one of the crowd. The default value is nobody.</summary>
/// <param name="ID">His runtime id.</param>
/// <param name="Transform">His body.</param>
/// <param name="ShootOffset">From there to where shots aim.</param>
/// <param name="Fraction">His side.</param>
/// <param name="TargetState">Whether he could fight back.</param>
public readonly record struct NPCTarget(int ID, Transform? Transform, Vector3 ShootOffset, FractionType Fraction, NPCTargetState TargetState);
