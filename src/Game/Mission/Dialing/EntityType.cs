namespace Halyard.Game.Mission.Dialing;

/// <summary>Kinds of entities. PDO is a prop that becomes physical when it is hit.</summary>
public enum EntityType { NPC = 0, Vehicle = 1, PDO = 2, Boss = 3 }
