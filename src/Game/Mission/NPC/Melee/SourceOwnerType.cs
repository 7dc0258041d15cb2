namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>Kinds of targets of melee attacks. PDO is a prop that becomes physical when it is hit.</summary>
public enum SourceOwnerType { NPC = 0, Vehicle = 1, PDO = 2, Boss = 3 }
